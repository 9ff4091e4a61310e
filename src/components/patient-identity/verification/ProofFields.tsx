/*
 * Shows the methods open to a challenge as tabs, with the inputs of the selected one below. The
 * entered values live with the parent: they come in as the proof, and each edit goes back as a
 * partial change. Only the scanner's visibility is kept here. The fallback method has its own
 * component, which adds a second row of tabs and the face match.
 */
import { useState } from 'react';

import type { LookupMethod } from '@/core/rules/identity/verification';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';

import { QrPatientTokenSheet } from '../capture/QrPatientTokenSheet';
import type { PatientLookupChallenge } from './lookup';
import { FALLBACK, offeredMethods, shownMethod, type Proof } from './proof';

/** At the counter. The care station says some of it in its own way. */
export const PROOF_WORDS = {
  methods: {
    sms_otp: 'SMS OTP',
    in_app_code: '6-Digit Code',
    in_app_qr: 'QR',
    [FALLBACK]: 'No-Phone Fallback',
  } satisfies Record<LookupMethod, string>,
  smsCode: 'SMS OTP Code',
  appCode: 'Patient In-App 6-Digit Code',
  qrHint: 'Paste or scan QNMP1...',
  scan: '📷 Scan Patient QR',
  reason: 'Fallback reason',
  dob: 'Date of birth (YYYY-MM-DD)',
  mrnHint: 'MRN / Global MRN',
  confirmFace: 'Confirm face match visually',
  faceConfirmed: '✓ Face match confirmed visually',
};

interface ProofFieldsProps {
  challenge: PatientLookupChallenge;
  proof: Proof;
  /**
   * Gets only the fields that changed. The parent has to merge them into the proof, or everything
   * entered before would be lost.
   */
  onChange: (changed: Partial<Proof>) => void;
  /** A scanned token is verified at once. */
  onScanned: (qrToken: string) => void;
  /**
   * Takes the staff fallback out of the tabs. Left out, it means the counter.
   */
  isKiosk?: boolean;
  words?: typeof PROOF_WORDS;
}

/** The ways in which a challenge may be answered, and the fields of the chosen one. */
export function ProofFields({ challenge, proof, onChange, onScanned, isKiosk, words = PROOF_WORDS }: ProofFieldsProps) {
  const [isScanning, setScanning] = useState(false);
  // Derived on each render, because proof.method may name something not offered. With only
  // 'in_app_qr' available and 'sms_otp' in the proof, the QR tab is shown, while the proof keeps
  // 'sms_otp' until a tab is pressed.
  const method = shownMethod(challenge, proof, isKiosk);
  return (
    <Stack>
      <SegmentedTabs
        wraps
        options={offeredMethods(challenge, isKiosk).map((value) => ({ value, label: words.methods[value] }))}
        value={method}
        onChange={(chosen) => onChange({ method: chosen })}
      />
      {(method === 'sms_otp' || method === 'in_app_code') && (
        <Input
          {...SIX_DIGITS}
          label={method === 'sms_otp' ? words.smsCode : words.appCode}
          placeholder="123456"
          value={proof.code}
          onChangeText={(code) => onChange({ code })}
        />
      )}
      {method === 'in_app_qr' && (
        <>
          <Input
            {...AS_TYPED}
            label="QNMP1 QR Token"
            placeholder={words.qrHint}
            value={proof.qrToken}
            onChangeText={(qrToken) => onChange({ qrToken })}
          />
          <Button label={words.scan} variant="outline" size="sm" onPress={() => setScanning(true)} />
        </>
      )}
      {method === FALLBACK && <Evidence proof={proof} onChange={onChange} words={words} />}
      <QrPatientTokenSheet
        visible={isScanning}
        onClose={() => setScanning(false)}
        onScanned={(qrToken) => {
          onChange({ qrToken });
          // The token is passed along as an argument because the change made just above reaches
          // the proof only with the next render.
          onScanned(qrToken);
        }}
      />
    </Stack>
  );
}

/**
 * Keeps the keyboard from capitalising, correcting or filling in codes and tokens, which have to
 * match exactly.
 */
const AS_TYPED = { autoCapitalize: 'none', autoCorrect: false, autoComplete: 'off' } as const;
/**
 * The length agrees with the six digits that fallbackComplete asks of a caregiver's code. The
 * number pad doesn't rule out pasted letters, so that check is still needed.
 */
const SIX_DIGITS = { ...AS_TYPED, keyboardType: 'number-pad', maxLength: 6 } as const;

/**
 * The values are the keys by which proof.ts looks up the evidence, so a new one needs an entry in
 * both of its tables. An empty proof starts on the first.
 */
const SECONDARY_METHODS = [
  { value: 'dob_and_mrn', label: 'DOB + MRN' },
  { value: 'physical_id', label: 'Physical ID' },
  { value: 'caregiver_otp', label: 'Caregiver OTP' },
] as const;

/**
 * Switching between the secondary methods clears nothing: the proof keeps what was typed under
 * each, and verificationOf sends only what belongs to the selected one.
 */
function Evidence({ proof, onChange, words }: Required<Pick<ProofFieldsProps, 'proof' | 'onChange' | 'words'>>) {
  // The confirmation is a toggle, so a second press withdraws it. The button stays for all three
  // methods, even where the rules don't require a match, as with a physical ID when the record is
  // known to have no photo.
  const { secondaryMethod, faceMatchConfirmed } = proof;
  // Ties an input to one text field of the proof. Typing 'QM-1' into the field bound to 'mrn'
  // sends up { mrn: 'QM-1' } and leaves the other fields alone.
  const bind = (name: 'reason' | 'dob' | 'mrn' | 'idType' | 'idLast4' | 'caregiverOtpCode') => ({
    value: proof[name],
    onChangeText: (text: string) => onChange({ [name]: text }),
  });
  return (
    <>
      <SegmentedTabs
        wraps
        options={SECONDARY_METHODS}
        value={secondaryMethod}
        onChange={(chosen) => onChange({ secondaryMethod: chosen })}
      />
      <Input label={words.reason} {...bind('reason')} />
      {secondaryMethod === 'dob_and_mrn' && (
        <Row equal={220} gap="md">
          <Input {...AS_TYPED} label={words.dob} placeholder="1990-05-15" {...bind('dob')} />
          <Input {...AS_TYPED} label="MRN" placeholder={words.mrnHint} {...bind('mrn')} />
        </Row>
      )}
      {secondaryMethod === 'physical_id' && (
        <Row equal gap="md">
          <Input {...AS_TYPED} label="ID Type" placeholder="nin / passport" {...bind('idType')} />
          <Input {...AS_TYPED} label="Last 4 digits" placeholder="1234" maxLength={4} {...bind('idLast4')} />
        </Row>
      )}
      {secondaryMethod === 'caregiver_otp' && (
        <Input {...SIX_DIGITS} label="Caregiver SMS OTP" placeholder="6-digit OTP" {...bind('caregiverOtpCode')} />
      )}
      <Button
        label={faceMatchConfirmed ? words.faceConfirmed : words.confirmFace}
        variant={faceMatchConfirmed ? 'secondary' : 'outline'}
        size="sm"
        onPress={() => onChange({ faceMatchConfirmed: !faceMatchConfirmed })}
      />
    </>
  );
}
