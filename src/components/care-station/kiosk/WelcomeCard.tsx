import { PROOF_WORDS } from '@/components/patient-identity/verification/ProofFields';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Text } from '@/ui/Text';

import { ArrivalFields, type ArrivalWords } from '../lookup/ArrivalFields';
import { handlePatientLookup } from '../lookup/lookUpPatient';
import { OwnershipProof } from '../lookup/OwnershipProof';
import { Suspension } from '../lookup/Suspension';
import { useBusy, useStation, useStationState } from '../station/station';
import { formOnShow, type StationState } from '../station/stationState';
import { NO_ARRIVAL } from '../walk-ins/arrival';

const QUESTIONS: ArrivalWords = {
  phone: { label: 'Phone Number *', placeholder: '08012345678 or +234...' },
  name: { label: 'Full Name (if new patient)', placeholder: 'First & Last Name' },
  age: { label: 'Age (optional)', placeholder: '32' },
  gender: { label: 'Gender (optional)', placeholder: 'M / F' },
  complaint: { label: 'Main Symptom / Reason for Visit', placeholder: 'e.g. Fever and headache for 2 days' },
};

const WORDS = {
  ...PROOF_WORDS,
  methods: { ...PROOF_WORDS.methods, sms_otp: '📱 SMS OTP', in_app_code: '🔢 6-Digit Code', in_app_qr: '📷 Scan QR' },
  smsCode: '6-Digit SMS OTP Code',
  appCode: '6-Digit In-App Code (from Quenmara app)',
  qrHint: 'Scan or paste QNMP1 token',
  scan: '📷 Open QR Scanner',
};

export function WelcomeCard() {
  const station = useStation();
  const lookup = useStationState((state) => state.lookup);
  const isLookingUp = useBusy('lookup');
  const { maskedName = 'Returning patient', maskedPhone } = lookup?.challenge ?? {};
  // Whoever asks for another number may be another patient.
  const startOver = () => station.set(withoutLookup);
  return (
    <Card title="Welcome — Start Your Visit" gap="md">
      <Text muted>
        Enter your phone number to pull up your existing account with double verification, or register a new walk-in
        visit at this station.
      </Text>
      <Suspension />
      {lookup ? (
        <>
          <Notice
            tone="info"
            text={`Account found: ${maskedName}`}
            note={dots(maskedPhone && `Phone: ${maskedPhone}`, 'Verify ownership before opening your profile.')}
          />
          <OwnershipProof {...lookup} words={WORDS} verb="Verify & Continue to AI Hx Intake" />
          <Button label="Use a different phone number" variant="ghost" onPress={startOver} />
        </>
      ) : (
        <>
          <ArrivalFields words={QUESTIONS} />
          <Button
            label="Continue to Verification & Hx Intake →"
            size="lg"
            loading={isLookingUp}
            onPress={() => handlePatientLookup(station)}
          />
        </>
      )}
    </Card>
  );
}

const withoutLookup = (now: StationState) => ({ lookup: null, [formOnShow(now)]: NO_ARRIVAL });
