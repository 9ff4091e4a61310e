/*
 * Serves the mortuary's admissions, the worklists drawn from them, and the check on whether a body
 * may be released. The routes read one kept list and don't change it. Whether an admission has an
 * `externalIntake` steers both the worklists and the gate, which also asks for a `claimant`.
 */
import { foundIn, type Area } from '../../api';
import { daysAgo, hoursAgo } from '../../records/when';
import { kept } from '../../world';
import { atHospital } from './hospital';

const admissions = kept(() => [
  {
    mortuaryAdmissionId: 'mort-7c41e9',
    status: 'admitted',
    storageLocation: 'Cold room A, tray 3',
    admittedAt: daysAgo(2),
    claimant: { name: 'Ebuka Anozie' },
  },
  {
    mortuaryAdmissionId: 'mort-a90b12',
    status: 'admitted',
    storageLocation: 'Cold room A, tray 5',
    admittedAt: hoursAgo(7),
    externalIntake: { name: 'Rasheed Balarabe' },
  },
  {
    mortuaryAdmissionId: 'mort-31f5d8',
    status: 'released',
    storageLocation: 'Cold room B, tray 1',
    admittedAt: daysAgo(9),
    released: { at: daysAgo(4) },
  },
]);

export const mortuaryHandlers: Area = {
  'GET /deaths/:facility/worklists': (asked, world) => {
    const unreleasedBodies = atHospital(asked, admissions(world)).filter(({ status }) => status === 'admitted');
    // One external intake fills two worklists, the coroner's and the pending certifications;
    // released bodies were already filtered out above.
    const broughtIn = unreleasedBodies.filter(({ externalIntake }) => externalIntake);
    return { unreleasedBodies, coronerCases: broughtIn, pendingCertifications: broughtIn, overdueNotifications: [] };
  },
  'GET /deaths/:facility/mortuary/admissions': (asked, world) => atHospital(asked, admissions(world)),
  'GET /deaths/:facility/mortuary/admissions/:id/release-gate': ({ param }, world) => {
    const { externalIntake, claimant } = foundIn(
      admissions(world),
      ({ mortuaryAdmissionId }) => mortuaryAdmissionId === param('id'),
      'Admission',
    );
    // The first three criteria fail together for an external intake, and the fourth needs a
    // claimant. mort-7c41e9 has a claimant and no intake, so it passes; mort-a90b12 is the other
    // way round and fails all four.
    const gate = [
      { criterion: 'death_registered', passed: !externalIntake },
      { criterion: 'burial_certificate', passed: !externalIntake },
      {
        criterion: 'coroner_authority',
        passed: !externalIntake,
        detail: externalIntake && 'The referral is still open.',
      },
      { criterion: 'claimant_identity', passed: !!claimant },
    ];
    // One failed criterion holds the release, and the whole list goes along so that the caller can
    // show which.
    return { passed: gate.every(({ passed }) => passed), gate };
  },
};
