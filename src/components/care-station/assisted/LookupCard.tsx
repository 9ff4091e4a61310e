import { PROOF_WORDS } from '@/components/patient-identity/verification/ProofFields';
import { TRIAGE_PRIORITIES } from '@/core/rules/choices';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Divider } from '@/ui/Divider';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';

import { ArrivalFields, type ArrivalWords } from '../lookup/ArrivalFields';
import { handlePatientLookup } from '../lookup/lookUpPatient';
import { OwnershipProof } from '../lookup/OwnershipProof';
import { Suspension } from '../lookup/Suspension';
import { handleOpenUnproved } from '../lookup/verifyPatient';
import { useBusy, useStation, useStationState } from '../station/station';
import { arrivalOf, withArrival } from '../station/stationState';

const QUESTIONS: ArrivalWords = {
  phone: { label: 'Patient Phone Number *', placeholder: '08012345678 or +234...' },
  name: { label: 'Patient Name (optional if existing)', placeholder: 'Full name' },
  age: { label: 'Age', placeholder: '35' },
  gender: { label: 'Gender', placeholder: 'M / F / Other' },
  complaint: { label: 'Chief Complaint', placeholder: 'Reason for visit' },
};

const WORDS = {
  ...PROOF_WORDS,
  qrHint: 'Scan or paste QNMP1...',
  reason: 'Reason',
  dob: 'DOB (YYYY-MM-DD)',
  mrnHint: 'MRN',
  confirmFace: 'Confirm visual face match',
  faceConfirmed: '✓ Visual face match confirmed',
};

export function LookupCard() {
  const station = useStation();
  const triage = useStationState(({ arrival }) => arrival.triage);
  const isServing = useStationState(({ session }) => session !== null);
  const isLookingUp = useBusy('lookup');
  return (
    <Card title="1. Patient Phone Lookup & Walk-In Account Link" gap="md">
      <Caption text="Enter the patient’s phone number to pull up their existing Quenmara account or create a phone-linked walk-in profile." />
      <ArrivalFields words={QUESTIONS} />
      <Stack gap="xs">
        <Caption text="Triage Priority" />
        <SegmentedTabs
          options={TRIAGE_PRIORITIES}
          value={triage}
          onChange={(chosen) => station.set((now) => withArrival(now, { triage: chosen }))}
        />
      </Stack>
      <Button
        label={isServing ? 'Re-Link / Switch Patient' : 'Look Up / Link Patient Account'}
        loading={isLookingUp}
        onPress={() => handlePatientLookup(station)}
      />
      <Suspension />
      <Verification />
    </Card>
  );
}

function Verification() {
  const station = useStation();
  const lookup = useStationState((state) => state.lookup);
  const isEmergency = useStationState(
    (state) => !!state.lookup && arrivalOf(state, state.lookup.enquiry).triage === 'emergency',
  );
  if (!lookup) return null;
  const { maskedName = 'Returning Patient', maskedPhone = 'masked phone', hasFacePhoto } = lookup.challenge;
  return (
    <>
      <Divider />
      <CardHead
        isHeading
        title={`R3 Double Verification · ${maskedName} (${maskedPhone})`}
        caption={
          hasFacePhoto
            ? 'Face photo on file (shown after verification)'
            : 'Legacy account — capture live face photo after verification'
        }
      />
      <OwnershipProof {...lookup} words={WORDS} verb="Verify & Open Patient Session" />
      {isEmergency && (
        <Button
          label="Emergency: open now, without the account"
          variant="danger"
          onPress={() => handleOpenUnproved(station)}
        />
      )}
    </>
  );
}
