import { Refusal, signedIn, type Area, type Asked } from '../api';

/** What somebody can owe, by the code of the refusal, and what is answered all the same. */
const OPEN: Record<string, RegExp> = {
  CONTRACT_REQUIRED: /\/(auth|contracts|health)\b|\/(practitioners|practice)\/me\b/,
  MFA_ENROLLMENT_REQUIRED: /\/(auth|contracts|health|mfa|passkeys)\b|\/practitioners\/me\b/,
  MFA_REQUIRED: /\/(auth|contracts|health|mfa|passkeys)\b|\/practitioners\/me\b/,
};

/** Refuses whoever has something to do first. */
export function askDebts({ account, path }: Asked): void {
  const due = account?.owes?.find((code) => !OPEN[code]?.test(path));
  if (due) throw new Refusal(403, 'Finish setting up your account first.', due);
}

const SECTIONS: [heading: string, ...body: string[]][] = [
  [
    '1. Caring for patients',
    'You work within your licence and your privileges at each facility, and you hand over whatever lies outside them.',
    'You keep the record of every patient you care for complete and true, on the day on which the care was given.',
    '• Vital signs and doses are charted by the person who took or gave them.',
    '• A mistake in a record is corrected by an addendum, never by a deletion.',
  ],
  [
    '2. Confidentiality',
    'What you learn of a patient stays between the patient, the care team and you, also after you have left.',
    'You open the records of patients whom you care for, and of nobody else. Every opening is recorded and reviewed.',
    '• You take no picture of a screen that shows a patient.',
    '• You discuss patients in the platform and in person, never in a group chat outside it.',
  ],
  [
    '3. Your account',
    'Your account is yours alone. You sign out of a device before you pass it on, and you report a lost one at once.',
    'Your name under an entry has the force of your signature on paper.',
    '• You never tell anyone your password or a sign-in code, whoever asks.',
  ],
  [
    '4. Emergencies',
    'A patient in danger comes before this app. You follow the emergency protocol of your facility and chart afterwards.',
    'You answer emergency alerts while you are shown as available, or pass them on to somebody who is there.',
  ],
  [
    '5. Shifts and handover',
    'You take over and hand over your patients by name, with what is due and what worries you about each of them.',
    'You leave your post when the next person has taken over, and not before.',
  ],
  [
    '6. Ending this agreement',
    'Either side may end this agreement with thirty days of notice. Entries that you made remain part of the record.',
    'The duty of confidentiality in section 2 has no end.',
  ],
];

export const agreementArea: Area = {
  'GET /contracts/my-agreement': (asked) => {
    const { role } = signedIn(asked).user;
    const name = role.charAt(0).toUpperCase() + role.slice(1).replaceAll('_', ' ');
    return {
      title: `${name} agreement`,
      audience: `${name}s`,
      version: '3',
      effective: '1 July 2026',
      intro: 'This agreement says what patients, your facility and Quenmara can expect of you, and you of them.',
      sections: SECTIONS.map(([heading, ...body]) => ({ heading, body })),
      acknowledgement: 'By signing you confirm that you have read and understood this agreement and will keep to it.',
      agreementKey: role,
      corpusVersion: 'c7',
    };
  },
  'POST /contracts/sign-user-contract': (asked) => {
    const account = signedIn(asked);
    account.owes = account.owes?.filter((code) => code !== 'CONTRACT_REQUIRED');
    return {};
  },
};
