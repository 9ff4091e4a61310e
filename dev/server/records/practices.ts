/** Doctors' own practices, and the applications that lead to one. */
import { foundIn, signedIn, type Asked } from '../api';
import { accountNamed } from '../people';
import { kept, type World } from '../world';
import { daysAgo, hoursAgo } from './when';

/**
 * Values come back as `unknown`, so a reader has to check or cast a field before using it.
 */
type Entry = Record<string, unknown>;

export interface Member {
  patientId: string;
  /**
   * "active" unless stated otherwise. Archived members stay in the list, so code that wants
   * current ones has to filter.
   */
  status: string;
  recordScope: string;
  joinedAt: string;
  /** Notes and vitals written outside a consultation. */
  entries: { type: string; title: string; summary: string; at: string }[];
  addendums: Entry[];
}

export interface Practice {
  /**
   * A user id, which `practiceOf` compares with the signed-in user's. A wrong owner and a wrong
   * practice id fail the same search, so the two cases look alike to the caller.
   */
  ownerId: string;
  profile: Entry & { practiceId: string };
  settings: Entry;
  members: Member[];
  /**
   * Only the named fields are typed; the others, such as `criticalFlag` or `abnormal`, are present
   * on some results and absent on others.
   */
  results: (Entry & { resultId: string; patientId: string; acknowledged: boolean })[];
  invites: (Entry & { inviteId: string; usedCount: number; revoked: boolean })[];
}

/**
 * `days` is how long ago the patient joined. `more` comes last and overrides the defaults, as for
 * the full record of pat-16. Both lists are created anew on each call, so members never share
 * their entries.
 */
const member = (patientId: string, days: number, more?: Partial<Member>): Member => ({
  patientId,
  status: 'active',
  recordScope: 'practice_only',
  joinedAt: daysAgo(days),
  entries: [],
  addendums: [],
  ...more,
});

/**
 * A negative `daysAgo` points forward: the licence runs for another 200 days and the invites for
 * 10. The maps at the end of `results` and `invites` add what all their rows have in common.
 * "invite-1" is thus revoked although it has not expired, so both must be checked.
 */
export const practices = kept((world): Practice[] => [
  {
    ownerId: accountNamed('practice-doctor', world.accounts).user.userId,
    profile: {
      practiceId: 'practice-1',
      name: 'Adeleke Family Practice',
      specialty: 'Family medicine',
      slug: 'adeleke-family',
      status: 'active',
      mdcnRegistrationNumber: 'MDCN/R/48213',
      licenceExpiresAt: daysAgo(-200),
      payout: { accountName: 'FOLAKE ADELEKE', accountNumberMasked: '******4821', bankCode: '044' },
    },
    settings: {
      operatingHours: { wednesday: { enabled: false }, saturday: { start: '10:00', end: '14:00' } },
      appointmentDuration: 30,
      feeSchedule: [
        { mode: 'video', label: 'Video consultation', price: 15_000, active: true },
        { mode: 'home_visit', label: 'Home visit on the Island', price: 40_000, active: false },
      ],
    },
    members: [
      member('pat-16', 90, { recordScope: 'full_record' }),
      member('pat-9', 12),
      member('pat-7', 40),
      member('pat-13', 2),
      member('pat-14', 150, { status: 'archived' }),
    ],
    results: [
      { resultId: 'result-1', patientId: 'pat-16', testName: 'Potassium', criticalFlag: true, releasedAt: hoursAgo(3) },
      { resultId: 'result-2', patientId: 'pat-16', testName: 'Lipid profile', abnormal: true, releasedAt: daysAgo(2) },
    ].map((result) => ({ ...result, acknowledged: false })),
    invites: [
      { inviteId: 'invite-2', label: 'Saturday clinic', usedCount: 4, revoked: false, createdAt: daysAgo(5) },
      { inviteId: 'invite-1', channelHint: 'sms', usedCount: 1, revoked: true, createdAt: daysAgo(20) },
    ].map((invite) => ({ ...invite, maxUses: 50, expiresAt: daysAgo(-10) })),
  },
]);

/** Nobody but its owner learns that a practice exists. */
export const practiceOf = (asked: Asked, world: World): Practice =>
  foundIn(
    practices(world),
    ({ profile, ownerId }) => profile.practiceId === asked.param('id') && ownerId === signedIn(asked).user.userId,
    'Practice',
  );
