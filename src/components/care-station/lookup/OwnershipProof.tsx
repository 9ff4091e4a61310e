import type { PatientLookupChallenge } from '@/components/patient-identity/verification/lookup';
import { shownMethod, type Proof } from '@/components/patient-identity/verification/proof';
import { ProofFields, type PROOF_WORDS } from '@/components/patient-identity/verification/ProofFields';
import { Button } from '@/ui/Button';

import { useBusy, useStation, useStationState } from '../station/station';
import { handleVerifyLookupChallenge, proofProblem } from './verifyPatient';

interface OwnershipProofProps {
  challenge: PatientLookupChallenge;
  proof: Proof;
  words: typeof PROOF_WORDS;
  verb: string;
}

export function OwnershipProof({ challenge, proof, words, verb }: OwnershipProofProps) {
  const station = useStation();
  const isKiosk = useStationState(({ mode }) => mode === 'kiosk');
  const isVerifying = useBusy('verify');
  const change = (changed: Partial<Proof>) =>
    station.set(({ lookup }) => ({ lookup: lookup && { ...lookup, proof: { ...lookup.proof, ...changed } } }));
  return (
    <>
      <ProofFields
        challenge={challenge}
        proof={proof}
        isKiosk={isKiosk}
        words={words}
        onChange={change}
        onScanned={(token) => handleVerifyLookupChallenge(station, token)}
      />
      <Button
        label={isVerifying ? 'Verifying...' : verb}
        size={isKiosk ? 'lg' : 'md'}
        disabled={isVerifying || !!proofProblem(challenge, proof, shownMethod(challenge, proof, isKiosk))}
        onPress={() => handleVerifyLookupChallenge(station)}
      />
    </>
  );
}
