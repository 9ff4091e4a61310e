import { useState } from 'react';

import { pharmacyExtraApi } from '@/core/api/endpoints/pharmacyDesk';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { inWords } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Choices } from '@/ui/fields/Choices';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { Stack } from '@/ui/Stack';

import { asShown } from '../dispensing/standing';
import type { Partners } from '../partners';
import type { Desk } from '../prescription/desk';
import { CLINICAL_CHECKS, DECISIONS, faultOf, proposedSite, requestOf, type Review, siteOf } from './review';
import { SiteChoice } from './SiteChoice';

interface ReviewProps {
  prescription: Prescription;
  partners: Partners;
  desk: Desk;
}

/** The central pharmacist's clinical check, which routes the prescription to a site or sends it back. */
export function ReviewOffer(props: ReviewProps) {
  const [isOpen, setOpen] = useState(false);
  const openReview = () => {
    props.partners.load();
    setOpen(true);
  };
  return (
    <>
      <Button label="Complete clinical review" onPress={openReview} />
      {isOpen && <ReviewSheet {...props} onClose={() => setOpen(false)} />}
    </>
  );
}

function ReviewSheet({ prescription: rx, partners, desk, onClose }: ReviewProps & { onClose: () => void }) {
  const [decision, setDecision] = useState<Review['decision']>('approve');
  const [chosen, setChosen] = useState(proposedSite(rx));
  const { by: content } = asShown(rx);
  const [ticked, setTicked] = useState<{ of: string; checks: Review['checks'] }>({ of: content, checks: {} });
  // What was checked is not what the prescriber has made of it since.
  const checks = ticked.of === content ? ticked.checks : {};
  const site = siteOf(rx, chosen, partners.list);
  const isApproval = decision === 'approve';
  const canRoute = rx.medications.length > 0 && !partners.loading && partners.list.length > 0;
  return (
    <FormSheet
      visible
      onClose={onClose}
      thing={`review ${rx.id}`}
      title="Clinical prescription review"
      intro="Review appropriateness, allergies, interactions, and dose before electronic release."
      above={
        <>
          <Choices
            label="Decision"
            hideLabel
            options={DECISIONS.map((value) => ({ value, label: inWords(value) }))}
            value={decision}
            onChange={setDecision}
          />
          {isApproval && <SiteChoice prescription={rx} partners={partners} site={site} onChoose={setChosen} />}
          {isApproval && (
            <Stack gap="none">
              {Object.entries(CLINICAL_CHECKS).map(([name, label]) => (
                <Checkbox
                  key={name}
                  label={label}
                  checked={checks[name] ?? false}
                  onChange={(isOn) => setTicked({ of: content, checks: { ...checks, [name]: isOn } })}
                />
              ))}
            </Stack>
          )}
        </>
      }
      fields={[{ name: 'notes', label: `Clinical notes (${isApproval ? 'optional' : 'required'})`, multiline: true }]}
      submit={isApproval ? 'Approve and send electronically' : 'Save review decision'}
      canSubmit={() => !isApproval || canRoute}
      check={({ notes }) => faultOf(rx, { decision, site, checks, notes })}
      send={({ notes }) => pharmacyExtraApi.review(rx.id, requestOf({ decision, site, checks, notes }))}
      ok={isApproval ? 'Approved and sent to the local pharmacy' : 'Review decision saved'}
      fail="Could not save the review"
      // Nobody releases a course that was changed while they checked another.
      step={desk.step}
      refresh={desk.reload}
    />
  );
}
