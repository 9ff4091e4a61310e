/*
 * Takes a doctor from sign-up to an open practice. Each step saves one part of an application kept
 * under the doctor's user id, and submitting needs the draft, credential and payout. Nothing runs
 * in the background: reading /practice/me is what calls ownPractice, which opens the practice once
 * the agreement is signed and the wait is over.
 */
import { Refusal, signedIn, type Area, type Asked } from '../../api';
import { nameOf, ONE_TIME_CODE } from '../../people';
import { practices } from '../../records/practices';
import { minutesAgo, now } from '../../records/when';
import { kept, type World } from '../../world';

interface Application {
  emailVerified: boolean;
  /**
   * The slug comes from the name unless the body brings its own, because the body is spread after
   * it: "Harbour Family Clinic" becomes "harbour-family-clinic".
   */
  draft?: Record<string, unknown>;
  credential?: Record<string, unknown>;
  /**
   * Only the last four digits of the account number are stored, so 0123456789 becomes ******6789.
   */
  payout?: { bankCode: unknown; accountNumberMasked: string };
  /**
   * Submitting does not ask for this, but ownPractice opens nothing until it is set.
   */
  isSigned?: boolean;
  submittedAt?: string;
}

const applications = kept(() => new Map<string, Application>());

/**
 * Stores a blank application on first use, even for a read, so that later changes land on the
 * object kept in the map.
 */
function applicationOf(asked: Asked, world: World): Application {
  const { userId } = signedIn(asked).user;
  const application = applications(world).get(userId) ?? { emailVerified: false };
  applications(world).set(userId, application);
  return application;
}

/**
 * Builds a handler from a function that picks what to save. If that function throws, nothing is
 * assigned. The merge is shallow, so a second draft replaces the first one whole.
 */
const saves =
  (change: (body: Asked['body']) => Partial<Application>) =>
  (asked: Asked, world: World): object => {
    Object.assign(applicationOf(asked, world), change(asked.body));
    return {};
  };

export const onboardingRoutes: Area = {
  'GET /practice/me': (asked, world) => {
    const { emailVerified, draft, credential, payout, isSigned, submittedAt } = applicationOf(asked, world);
    const gates = {
      credential: { satisfied: true, detail: 'Verified against the MDCN register' },
      identity: { satisfied: true, detail: 'Confirmed' },
      agreement: { satisfied: !!isSigned, detail: isSigned ? 'Signed' : 'Read and sign' },
      payout: { satisfied: !!payout, detail: payout ? 'Confirmed' : 'Add the account that you are paid to' },
    };
    // A satisfied gate adds an empty list, which flatMap drops, so a new application has agreement
    // and payout as unmet. The status stays submitted after the practice has opened.
    return {
      applicant: { emailVerified },
      onboarding: {
        status: submittedAt ? 'submitted' : 'draft',
        draft,
        payout,
        verificationId: submittedAt && 'VER-2041',
      },
      credentialDraft: credential,
      gates,
      unmet: Object.entries(gates).flatMap(([name, { satisfied }]) => (satisfied ? [] : name)),
      practice: ownPractice(asked, world),
    };
  },
  'POST /practice/onboarding/verify-email': saves(({ code }) => {
    // Throwing here leaves emailVerified as it was.
    if (code !== ONE_TIME_CODE) throw new Refusal(400, 'That code is not right.', 'INVALID_CODE');
    return { emailVerified: true };
  }),
  'POST /auth/practice-signup/resend-verification': () => ({}),
  'POST /practice/onboarding': saves((draft) => ({
    draft: { slug: String(draft.name).toLowerCase().replace(/\W+/g, '-'), ...draft },
  })),
  'POST /practice/onboarding/credential/upload': ({ body }) => ({
    documentName: body.fileName,
    documentUrl: 'https://quenmara.example/documents/licence',
  }),
  'POST /practice/onboarding/credential': saves((credential) => ({ credential })),
  'POST /practice/onboarding/payout': saves(({ bankCode, accountNumber }) => ({
    payout: { bankCode, accountNumberMasked: `******${String(accountNumber).slice(-4)}` },
  })),
  'GET /practice/agreement': () => ({
    title: 'Independent Practice Agreement',
    version: '2026.1',
    sections: [
      { heading: '1. Your practice', body: 'You practise in your own name and answer for the care that you give.' },
      { heading: '2. Records', body: "What you record belongs to the patient's record, and stays there if you leave." },
      { heading: '3. Fees', body: 'You set your fees. They are credited to your wallet once a consultation is over.' },
      { heading: '4. Your licence', body: 'Your practice rests from the day on which your licence runs out.' },
    ],
  }),
  'POST /practice/agreement/sign': saves(() => ({ isSigned: true })),
  'POST /practice/onboarding/submit': (asked, world) => {
    const application = applicationOf(asked, world);
    if (!application.draft || !application.credential || !application.payout) {
      throw new Refusal(400, 'Save your profile, MDCN registration and payout account first.', 'INCOMPLETE');
    }
    // Submitting again sets a new time, which restarts the wait in ownPractice.
    application.submittedAt = now();
    return {};
  },
};

/** The reviewer here takes a minute, and approves whatever is complete. */
function ownPractice(asked: Asked, world: World) {
  const doctor = signedIn(asked);
  const ownerId = doctor.user.userId;
  const owned = practices(world).find((practice) => practice.ownerId === ownerId);
  // An application that was never submitted counts as submitted now, so the check below holds it
  // back.
  const { draft, credential, payout, isSigned, submittedAt = now() } = applicationOf(asked, world);
  // An existing practice is returned first, which keeps a doctor from getting a second one. Sent
  // at 10:00:00, an application is still too recent at 10:00:30 and goes through at 10:01:30;
  // until then the result is undefined.
  if (owned || !isSigned || submittedAt > minutesAgo(1)) return owned?.profile;
  // The draft is spread first so that it can't set the practice's id, status or licence details.
  const profile = {
    ...draft,
    practiceId: world.newId('practice'),
    status: 'active',
    mdcnRegistrationNumber: credential?.registrationNumber,
    licenceExpiresAt: credential?.expiresAt,
    payout: { ...payout, accountName: nameOf(doctor).toUpperCase() },
  };
  const settings = { feeSchedule: draft?.feeSchedule };
  practices(world).push({ ownerId, profile, settings, members: [], results: [], invites: [] });
  return profile;
}
