import type { Prescription } from '@/core/rules/clinical/prescription';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { RadioRows } from '@/ui/fields/RadioRows';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Notice } from '@/ui/Notice';

import { eligibleFor, type Partners } from '../partners';
import { isOpenToAll } from './review';

interface SiteChoiceProps {
  prescription: Prescription;
  partners: Partners;
  site: string;
  onChoose: (site: string) => void;
}

/** Where an approved prescription is to be dispensed. */
export function SiteChoice({ prescription: rx, partners, site, onChoose }: SiteChoiceProps) {
  const eligible = eligibleFor(rx, partners.list);
  const options = eligible.slice(0, 12).map(({ routingId, name, place, isPpmv }) => ({
    value: routingId,
    label: name,
    hint: dots(
      place,
      isPpmv ? 'PPMV Dispensing Site (Coordinated via Central Pharmacist)' : 'Licensed Pharmacy Dispensing Site',
      `ID: ${routingId}`,
    ),
  }));
  if (partners.loading) return <LoadingList count={2} />;
  if (partners.error) {
    return (
      <Notice
        tone="danger"
        text="Local pharmacies unavailable"
        note={partners.error}
        button={{ label: 'Retry', onPress: partners.load }}
      />
    );
  }
  if (!eligible.length && !rx.isOpenNetwork) {
    return (
      <Notice
        tone="warning"
        text="No eligible pharmacy available"
        note="Approval cannot continue until an active licensed dispensing pharmacy is available for routing."
      />
    );
  }
  return (
    <>
      <Caption
        text={
          rx.isControlled
            ? 'Controlled substances require a PCN-licensed pharmacy (PPMVs are excluded) or Open Partner Network release:'
            : 'Quenmara Central Pharmacy does not hold stock. Route to the local site where dispensing will happen:'
        }
      />
      <RadioRows
        label={rx.isControlled ? 'Licensed dispensing pharmacy' : 'Local dispensing site (PPMV or Pharmacy)'}
        options={isOpenToAll(rx) ? [OPEN_NETWORK, ...options] : options}
        value={site}
        onChange={onChoose}
      />
    </>
  );
}

const OPEN_NETWORK = {
  value: '',
  label: 'Open Partner Network (Licensed Pharmacies)',
  hint: 'Patient chooses any active PCN-licensed partner pharmacy',
};
