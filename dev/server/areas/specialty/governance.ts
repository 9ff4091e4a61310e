/*
 * Serves three registers about the quality of care: safety incidents, case reviews and notifiable
 * diseases. Incidents and reviews are built at each request and don't change, while disease cases
 * are kept, since a PATCH can set their status. The worklist draws on those same cases, taking the
 * ones with clocks and adding a fixed bridge entry.
 */
import { foundIn, type Area } from '../../api';
import { daysAgo, hoursAgo } from '../../records/when';
import { kept } from '../../world';
import { atHospital } from './hospital';

const incidents = () => [
  {
    incidentId: 'inc-1',
    incidentNumber: 'INC-26-0031',
    status: 'closed',
    incidentClass: 'harmful',
    harmGrade: 'mild',
    description: 'Infusion ran at twice the prescribed rate for an hour',
    location: 'Female medical ward',
    occurredAt: daysAgo(12),
  },
  {
    incidentId: 'inc-2',
    incidentNumber: 'INC-26-0034',
    status: 'under_review',
    incidentClass: 'harmful',
    harmGrade: 'moderate',
    icpsClass: 'falls',
    icpsSubcategory: 'from_bed',
    location: 'Male surgical ward',
    occurredAt: daysAgo(2),
  },
  {
    incidentId: 'inc-3',
    incidentNumber: 'INC-26-0035',
    status: 'reported',
    incidentClass: 'near_miss',
    harmGrade: 'none',
    description: 'Wrong unit of blood caught at the bedside check',
    location: 'Theatre 1',
    createdAt: hoursAgo(4),
  },
];

/**
 * linkedIncidentId refers to an incident by its id in the list above, so a changed id has to
 * change in both.
 */
const reviews = () => [
  { caseId: 'mm-2026-00af31c9', status: 'identified', sourceKind: 'perinatal_death', createdAt: daysAgo(1) },
  {
    caseId: 'mm-2026-007be204',
    status: 'reviewed',
    sourceKind: 'transfusion_reaction',
    preventability: 'possibly_preventable',
    linkedIncidentId: 'inc-1',
    actions: [{ status: 'open' }, { status: 'closed' }],
    createdAt: daysAgo(11),
    presentedAt: daysAgo(4),
    reviewedAt: daysAgo(4),
  },
];

/**
 * The deadlines fall 24 and 48 hours after detection, and a negative age means the future. For 27
 * hours, the first passed 3 hours ago and the second comes in 21 hours.
 */
const clocksFrom = (hours: number) => ({
  facilityDetectedAt: hoursAgo(hours),
  dsnoDueAt: hoursAgo(hours - 24),
  hardFlagAt: hoursAgo(hours - 48),
});

/**
 * A row without the fourth value gets no clocks, which keeps it out of the worklist but not out of
 * the full list of cases.
 */
const CASES: [disease: string, status: string, hoursAgo: number, approval?: string][] = [
  ['cholera', 'probable', 20, 'pending_approval'],
  ['lassa_fever', 'suspected', 27, 'pending_approval'],
  ['measles', 'confirmed', 70, 'approved'],
  ['tuberculosis', 'confirmed', 120],
];

/**
 * An approved case was notified 10 hours after it was created: measles at 70 hours gives 60 hours
 * ago. Ids and case numbers follow the row's place, so inserting a row renumbers those after it.
 */
const cases = kept(() =>
  CASES.map(([disease, status, hours, dsnoApprovalStatus], place) => ({
    caseId: `case-${place + 1}`,
    notifiableCaseNumber: `LAG-IKJ-26-0${141 + place}`,
    disease,
    status,
    dsnoApprovalStatus,
    createdAt: hoursAgo(hours),
    notifiedAt: dsnoApprovalStatus === 'approved' ? hoursAgo(hours - 10) : undefined,
    clocks: dsnoApprovalStatus && clocksFrom(hours),
  })),
);

/** Safety incidents, their reviews, and the diseases that must be notified. */
export const governanceHandlers: Area = {
  'GET /incidents/:facility/incidents': (asked) => atHospital(asked, incidents()),
  'GET /mm-review/:facility/cases': (asked) => atHospital(asked, reviews()),

  'GET /surveillance/:facility/tier1-worklist': (asked, world) =>
    atHospital(asked, [
      ...cases(world).filter(({ clocks }) => clocks),
      { bridgeId: 'bridge-1', kind: 'maternal_death_bridge', diseaseName: 'Perinatal death', clocks: clocksFrom(9) },
    ]),
  'GET /surveillance/:facility/cases': (asked, world) => atHospital(asked, cases(world)),
  'PATCH /surveillance/:facility/cases/:id/status': ({ param, body }, world) =>
    Object.assign(
      foundIn(cases(world), ({ caseId }) => caseId === param('id'), 'Case'),
      { status: body.status },
    ),
};
