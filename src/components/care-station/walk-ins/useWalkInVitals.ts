import type { TypedVitals } from '@/components/patient-identity/vitals/typedVitals';
import type { VitalName } from '@/core/rules/clinical/vitalSigns';
import { useKept } from '@/ui/sending/useKept';
import { useMeasured } from '@/ui/sending/useMeasured';

import { areUnsent, type Measurements, NOTHING_MEASURED, vitalsProblem } from '../intake/walkInVitals';

export type WalkInVitals = ReturnType<typeof useWalkInVitals>;

/** A walk-in's vitals and rapid tests as they are typed, beside what the server has of them. */
export function useWalkInVitals(sessionId: string) {
  const [texts, setTexts] = useMeasured(`vitals of walk-in ${sessionId}`, NOTHING_MEASURED.texts);
  const [tests, setTests] = useKept(`rapid tests of walk-in ${sessionId}`, NOTHING_MEASURED.tests);
  const [saved, setSaved] = useKept<Measurements | undefined>(`recorded of walk-in ${sessionId}`, undefined);
  return {
    texts,
    type: (name: VitalName, text: string) => setTexts((now) => ({ ...now, [name]: text })),
    tests,
    setTests,
    areRecorded: saved !== undefined,
    areTestsSent: saved?.tests === tests,
    problem: () => vitalsProblem(texts),
    name: 'the latest vitals & rapid tests',
    isUnsaved: areUnsent({ texts, tests }, saved ?? NOTHING_MEASURED),
    onSaved: (sent: TypedVitals) => setSaved({ texts: sent, tests }),
  };
}
