import { found, signedIn, type Area, type Asked } from '../../api';
import { FACILITIES, nameOf } from '../../people';
import { admissions } from '../../records/admissions';
import { now } from '../../records/when';
import type { World } from '../../world';
import { byline, CHART, chartOf, onTop, STAY } from './asked';
import { bedNumberOf, wardNameOf } from './ward';

const addNote = (asked: Asked, world: World, note: object) =>
  onTop(chartOf(asked, world).notes, { ...note, noteId: world.newId('note'), ...byline(asked) });

const whereIs = ({ wardId, bedId }: { wardId?: string; bedId?: string }) => ({
  wardName: wardNameOf(wardId),
  bedNumber: bedNumberOf(bedId),
});

export const chartArea: Area = {
  [`GET ${CHART}`]: (asked, world) => {
    const { stay } = chartOf(asked, world);
    return { ...stay, ...whereIs(stay) };
  },
  [`GET ${CHART}/timeline`]: (asked, world) => {
    const { notes, orders, vitals } = chartOf(asked, world);
    return [
      ...notes.map((note) => ({
        ...note,
        timelineType: note.plan ? 'rounding' : 'nursing_note',
        sortDate: note.createdAt,
      })),
      ...orders.map((order) => ({ timelineType: 'order', title: order.description, sortDate: order.orderedAt })),
      ...vitals.map((entry) => ({ timelineType: 'vitals', title: 'Vitals recorded', sortDate: entry.recordedAt })),
    ].sort((one, other) => String(other.sortDate).localeCompare(String(one.sortDate)));
  },
  [`GET ${CHART}/ai-round-brief`]: (asked, world) => {
    const { stay, vitals } = chartOf(asked, world);
    const [latest] = vitals;
    return {
      dayOfAdmission: Math.floor((Date.now() - Date.parse(stay.admittedAt)) / 86_400_000) + 1,
      patientSummary: `${stay.patientName}, admitted with ${stay.primaryDiagnosis.toLowerCase()}.`,
      admissionReason: stay.primaryDiagnosis,
      vitalsTrend: latest && `Latest pulse ${latest.heartRate}, temperature ${latest.temperature} °C.`,
      suggestedAssessment: 'Not yet responding as expected.',
      suggestedPlan: 'Review treatment and repeat observations in one hour.',
      alerts: stay.allergies.map((allergy) => `Allergic to ${allergy}`),
    };
  },

  [`GET ${CHART}/vitals`]: (asked, world) => chartOf(asked, world).vitals,
  [`POST ${CHART}/vitals`]: (asked, world) => onTop(chartOf(asked, world).vitals, { ...asked.body, recordedAt: now() }),

  [`GET ${CHART}/notes`]: (asked, world) => chartOf(asked, world).notes,
  [`POST ${CHART}/notes`]: (asked, world) => addNote(asked, world, asked.body),
  [`POST ${CHART}/rounding`]: (asked, world) => addNote(asked, world, asked.body),
  [`POST ${CHART}/addendum`]: (asked, world) =>
    onTop(chartOf(asked, world, { evenEnded: true }).stay.addendums, { ...asked.body, ...byline(asked) }),

  [`GET ${CHART}/central-reviews`]: (asked, world) => chartOf(asked, world).reviews,
  [`POST ${CHART}/central-review-request`]: (asked, world) =>
    onTop(chartOf(asked, world).reviews, {
      ...asked.body,
      requestId: world.newId('review'),
      status: 'pending',
      requestedBy: { name: nameOf(signedIn(asked)) },
      createdAt: now(),
    }),
  [`POST ${CHART}/central-review`]: (asked, world) => {
    const { assessment: findings, recommendations } = asked.body;
    const answer = { status: 'completed', findings, recommendations, claimedBy: { name: nameOf(signedIn(asked)) } };
    for (const review of chartOf(asked, world).reviews) if (review.status === 'pending') Object.assign(review, answer);
    return addNote(asked, world, { type: 'central_review', findings, recommendations });
  },
  'GET /central/inpatient-reviews': (_, world) =>
    admissions(world).flatMap(({ stay, reviews }) =>
      reviews
        .filter(({ status }) => status === 'pending')
        .map((review) => ({ ...stay, ...whereIs(stay), facilityName: FACILITIES.hospital.name, ...review })),
    ),

  [`GET ${STAY}/orders`]: (asked, world) => ({ orders: chartOf(asked, world).orders }),
  [`POST ${STAY}/orders`]: (asked, world) => {
    const { stay, orders } = chartOf(asked, world);
    const { type, description, priority, ...details } = asked.body;
    const order = onTop(orders, {
      orderId: world.newId('ward-order'),
      admissionId: stay.admissionId,
      facilityId: stay.facilityId,
      type,
      description,
      priority,
      details,
      status: 'active',
      orderedAt: now(),
      orderedByRole: signedIn(asked).user.role,
    });
    return { order, idempotent: false };
  },

  'GET /attention-flags/admissions/:admissionId': (asked, world) => chartOf(asked, world).flags,
  'POST /attention-flags/admissions/:admissionId': (asked, world) => {
    const { stay, flags } = chartOf(asked, world);
    return onTop(flags, {
      ...asked.body,
      flagId: world.newId('flag'),
      admissionId: stay.admissionId,
      facilityId: stay.facilityId,
      status: 'active',
      createdAt: now(),
      createdByRole: signedIn(asked).user.role,
    });
  },
  'PATCH /attention-flags/:flagId/resolve': ({ param }, world) => {
    const flag = admissions(world)
      .flatMap(({ flags }) => flags)
      .find(({ flagId }) => flagId === param('flagId'));
    return Object.assign(found(flag, 'Flag'), { status: 'resolved', resolvedAt: now() });
  },
};
