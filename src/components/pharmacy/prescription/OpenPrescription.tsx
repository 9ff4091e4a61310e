import { type Href, router } from 'expo-router';
import { useState } from 'react';

import type { Prescription } from '@/core/rules/clinical/prescription';
import { inWords } from '@/core/rules/words';
import { AccessErrorState } from '@/ui/AccessErrorState';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { DispenseOffer } from '../dispensing/DispenseOffer';
import { DispensingSheets } from '../dispensing/DispensingSheets';
import { MedicationCard } from '../dispensing/MedicationCard';
import { NO_LONGER_HERE } from '../dispensing/useDispensing';
import { useSelection } from '../dispensing/useSelection';
import { useSettlement } from '../dispensing/useSettlement';
import { eligibleFor, usePartnerPharmacies } from '../partners';
import { PrescriberOffers } from '../routing/PrescriberOffers';
import { ReviewOffer } from '../routing/ReviewOffer';
import { StockOffers } from '../routing/StockOffers';
import { TransferSheet } from '../routing/TransferSheet';
import {
  effectivePrescriptionStatus,
  isPrescriberEditable,
  isPrescriptionClosed,
  isPrescriptionDispensable,
  isUpForReview,
  type PrescriptionView,
} from '../status';
import { type Reads, useDesk } from './desk';
import { ChangedNotice, ControlledNotice, CreditNotice, NoLinesNotice, WithheldNotice } from './notices';
import { ParcelCard } from './ParcelCard';
import { RecordLinks } from './RecordLinks';
import { Refills } from './Refills';
import { StageCard } from './StageCard';
import { useDeskDispensing } from './useDeskDispensing';
import { WorkflowCard } from './WorkflowCard';

interface OpenPrescriptionProps {
  prescription: Prescription;
  /** It was transferred or taken back meanwhile: nothing is handed out any more. */
  isGone: boolean;
  reads: Reads;
  view: PrescriptionView;
  facilityId: string;
}

export function OpenPrescription(props: OpenPrescriptionProps) {
  const { prescription: rx, isGone, reads, view, facilityId } = props;
  const { readAt, reload } = reads;
  const desk = useDesk(rx, reads);
  const siteId = view === 'site' ? facilityId : '';
  const partners = usePartnerPharmacies();
  const selection = useSelection(rx.id, rx.medications);
  const { lines, change } = selection;
  const settlement = useSettlement(rx, siteId);
  const onDispensed = () => {
    settlement.reset();
    selection.startOver();
  };
  const dispensing = useDeskDispensing(rx, { ...desk, isGone, onDispensed });
  const [isTransferring, setTransferring] = useState(false);
  const [transferPin, setTransferPin] = useState('');
  const status = effectivePrescriptionStatus(rx);
  const isClosed = isPrescriptionClosed(rx) || isGone;
  const mayDispense = view === 'site' && !isGone && isPrescriptionDispensable(rx);
  const isWithheld = (desk.isWaiting || desk.isBehind) && !desk.busy();

  const openTransfer = () => {
    partners.load();
    setTransferring(true);
  };
  const openPartial = () => {
    partners.loadOnce();
    dispensing.open('partial');
  };
  return (
    <Stack gap="lg">
      <Row wrap>
        <Avatar name={rx.patientName ?? 'Patient'} uri={rx.facePhotoUrl} />
        <StatusBadge status={status} />
        <Button
          label="🪪 Verify Patient ID"
          variant="ghost"
          size="sm"
          fullWidth={false}
          onPress={() => dispensing.open('id')}
        />
      </Row>
      <AccessErrorState inline error={dispensing.banner} onAction={(href) => router.push(href as Href)} />
      <Columns>
        <Column>
          {rx.isControlled && <ControlledNotice names={rx.controlledMedications} />}
          <StageCard prescription={rx} />
          <ParcelCard prescription={rx} readAt={readAt} siteId={siteId} />
          {!!rx.instructions && (
            <Card title="Instructions">
              <Text>{rx.instructions}</Text>
            </Card>
          )}
          {mayDispense && selection.isOutdated && <ChangedNotice />}
          {lines.map((line, place) => (
            <MedicationCard key={place} line={line} onChange={mayDispense ? (to) => change(place, to) : undefined} />
          ))}
          {!lines.length && <NoLinesNotice />}
          {rx.statusHistory.length > 0 && <WorkflowCard entries={rx.statusHistory} />}
        </Column>
        <Column>
          <RecordLinks prescription={rx} onChanged={reload} />
          {isGone && <Notice tone="warning" text={NO_LONGER_HERE} />}
          {!!transferPin && (
            <Notice
              tone="success"
              text={`Transfer PIN: ${transferPin}`}
              note="With it the patient claims this prescription at another pharmacy."
            />
          )}
          {isClosed && !isGone && <Notice tone="success" text={`✓ This prescription is ${inWords(status)}.`} />}
          {view === 'prescriber' && !isGone && isPrescriberEditable(rx) && (
            <PrescriberOffers prescription={rx} desk={desk} />
          )}
          {view === 'central' && !isGone && isUpForReview(rx) && (
            <ReviewOffer prescription={rx} partners={partners} desk={desk} />
          )}
          {view === 'site' && !isClosed && (
            <StockOffers
              prescription={rx}
              lines={lines}
              facilityId={facilityId}
              desk={desk}
              onTransfer={openTransfer}
            />
          )}
          {mayDispense && isWithheld && <WithheldNotice isWaiting={desk.isWaiting} onRetry={reload} />}
          {mayDispense && !isWithheld && (
            <DispenseOffer
              total={rx.total}
              lines={lines}
              settlement={settlement}
              busy={desk.busy}
              onDispense={dispensing.submit}
              onPartial={openPartial}
              onTransfer={openTransfer}
            />
          )}
          <CreditNotice prescription={rx} />
          <Refills prescription={rx} onGranted={reload} />
        </Column>
      </Columns>
      <DispensingSheets
        prescription={rx}
        lines={lines}
        pharmacies={eligibleFor(rx, partners.list)}
        dispensing={dispensing}
        busy={desk.busy()}
      />
      <TransferSheet
        visible={isTransferring}
        prescription={rx}
        partners={partners}
        desk={desk}
        onPin={setTransferPin}
        onClose={() => setTransferring(false)}
      />
    </Stack>
  );
}
