import type { Identified } from '../station/session';
import type { Station } from '../station/station';
import type { Arrival } from '../walk-ins/arrival';

/** Who is to be seen, and what was told of them. */
type Patient = [patient: Identified, arrival: Arrival];

/**
 * A family has one phone: the proof is the account holder's, and the name that was typed may be their child's. Gives nothing
 * where the question is closed without an answer.
 */
export function whoIsIt(station: Station, holder: Identified, arrival: Arrival): Promise<Patient | undefined> {
  const name = arrival.name.trim();
  if (isSameName(name, holder.patientName)) return Promise.resolve([holder, arrival]);
  return new Promise((done) => {
    const answer = (patient?: Patient) => {
      station.set({ question: null });
      done(patient);
    };
    station.set({
      question: {
        title: 'Who is the patient?',
        text: `The account of this phone belongs to ${holder.patientName}, and the name that was typed is ${name}.`,
        verb: holder.patientName,
        // What was typed of the other is none of theirs.
        answer: (isHolder) => answer(isHolder ? [holder, { ...arrival, age: '', gender: '' }] : undefined),
        instead: {
          // Said in full: whose account spells their name otherwise must not leave it, and their allergies, behind.
          label: `Somebody else: ${name}`,
          // Without the phone, which is somebody else's, as for whoever gives none.
          choose: () => answer([{ patientName: name, phone: '' }, arrival]),
        },
      },
    });
  });
}

/** One may leave out a name that the other gives; another first name is somebody else. */
function isSameName(typed: string, known: string): boolean {
  const [one, other] = [typed, known].map((name) => name.toLowerCase().split(/\s+/).filter(Boolean));
  return !!one && !!other && (one.every((word) => other.includes(word)) || other.every((word) => one.includes(word)));
}
