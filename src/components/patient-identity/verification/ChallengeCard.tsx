import { useState } from 'react';

import { aiIntakeApi } from '@/core/api/endpoints/intake';
import type { LookupVerificationBody } from '@/core/api/endpoints/intakeRoutes';
import { fieldsOf } from '@/core/base/readers';
import type { LookupMethod } from '@/core/rules/identity/verification';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { useAction } from '@/ui/sending/useAction';

import { readLookedUpPatient, type LookedUpPatient, type PatientLookupChallenge } from './lookup';
import { emptyProof, FALLBACK, fallbackComplete, firstListedMethod, shownMethod, verificationOf } from './proof';
import { ProofFields } from './ProofFields';

interface ChallengeCardProps {
  challenge: PatientLookupChallenge;
  onVerified: (patient: LookedUpPatient) => void;
}

const NOT_VERIFIED = 'Could not verify patient ownership';

/** Under its challenge's `key`: what is entered here, and a late answer, belong to that challenge alone. */
export function ChallengeCard({ challenge, onVerified }: ChallengeCardProps) {
  const { challengeId, availableMethods, maskedName = 'Patient', maskedPhone = 'masked phone' } = challenge;
  const firstMethod = availableMethods.includes('sms_otp') ? 'sms_otp' : firstListedMethod(challenge);
  const [proof, setProof] = useState(() => emptyProof(firstMethod, 'Patient does not have phone in hand'));
  const { run, busy } = useAction();
  const method = shownMethod(challenge, proof);

  const verify = (by: LookupMethod, given = proof) =>
    void run('verify', () => verifyOwnership(verificationOf(challengeId, by, given)), {
      fail: NOT_VERIFIED,
      buzz: 'both',
      then: onVerified,
    });

  return (
    <Card gap="md">
      <CardHead
        isHeading
        title="Double Verification Required"
        caption={dots(
          `Account matched: ${maskedName} (${maskedPhone})`,
          challenge.hasFacePhoto ? 'Face photo on file' : 'Missing face photo',
        )}
      />
      <ProofFields
        challenge={challenge}
        proof={proof}
        onChange={(changed) => setProof((now) => ({ ...now, ...changed }))}
        onScanned={(qrToken) => verify('in_app_qr', { ...proof, qrToken })}
      />
      <Button
        label={busy() ? 'Verifying...' : 'Verify & Open Patient Record'}
        disabled={busy() || (method === FALLBACK && !fallbackComplete(challenge, proof))}
        onPress={() => verify(method)}
      />
    </Card>
  );
}

async function verifyOwnership(answer: LookupVerificationBody): Promise<LookedUpPatient> {
  const patient = readLookedUpPatient(fieldsOf(await aiIntakeApi.lookupVerify(answer)).patient);
  if (!patient.userId) throw new Error(NOT_VERIFIED);
  return patient;
}
