/** A patient's record, gathered from what the visits, the pharmacy, the laboratory and the imaging centre hold. */
import { signedIn, type Area, type Asked } from '../api';
import { imagingOrders, releasedImagingResults } from '../records/imagingOrders';
import { labOrders, releasedLabResults } from '../records/labOrders';
import { patientOf, type Patient } from '../records/patients';
import { prescriptions } from '../records/prescriptions';
import { asConsultation, visitOf, visits, visitsOfPatient, type Visit } from '../records/visits';
import { daysAgo } from '../records/when';
import type { World } from '../world';

/**
 * In naira, for each completed visit.
 */
const FEE = 7_500;

export const recordsArea: Area = {
  'GET /consultations/:id/patient-summary': ({ param }, world) => summaryOf(visitOf(world, param('id')), world),
  'GET /consultations/:id/clinical-record': ({ param }, world) => {
    const visit = visitOf(world, param('id'));
    // Fits prescriptions and lab orders alike, as both carry the id of their visit; a record
    // without one doesn't match.
    const ofVisit = ({ consultationId }: { consultationId?: string }) => consultationId === visit.consultationId;
    const orders = labOrders(world).filter(ofVisit);
    return {
      consultation: {
        ...asConsultation(visit),
        completedAt: visit.endedAt,
        aiIntake: { summary: visit.brief?.hpi, redFlags: visit.redFlags },
      },
      vitals: visit.vitals ? [visit.vitals] : [],
      prescriptions: prescriptions(world).filter(ofVisit),
      labOrders: orders,
      labResults: releasedLabResults(orders),
    };
  },
  'GET /ehr/patients/:id/records': ({ param }, world) => {
    const patient = patientOf(world, param('id'));
    // Takes the dated copies from historyOf, so prescriptions, lab results and vitals each carry a
    // date here.
    const { seen, vitals, prescribed, labResults } = historyOf(patient, world);
    return {
      patient: {
        ...identityOf(patient),
        profile: { gender: patient.gender },
        allergies: patient.allergies,
        chronicConditions: patient.conditions,
      },
      consultations: seen.map(asConsultation),
      prescriptions: prescribed,
      labResults,
      vitals,
    };
  },
  'GET /patients/reminders/adherence': ({ query }, world) => {
    const { conditions, age } = patientOf(world, query.patientId);
    // A made-up but steady figure from 0 to 10, so the same patient gets the same answer until the
    // age changes. At 58 it is 3: 27 of 30 doses taken, a rate of 90 and a best streak of 11.
    const missed = age % 11;
    // Every medicine gets the same figures, which is why the first one's rate can stand for the
    // overall rate below.
    const medications = historyOf(patientOf(world, query.patientId), world).medicines.map(({ name }) => ({
      name,
      taken: 30 - missed,
      missed,
      adherenceRate: ((30 - missed) / 30) * 100,
    }));
    // Without a long-term condition or without any medicine there is nothing to keep to, and the
    // answer is null.
    if (!conditions.length || !medications.length) return null;
    return {
      overallAdherence: medications[0]?.adherenceRate,
      totalTaken: (30 - missed) * medications.length,
      totalMissed: missed * medications.length,
      bestStreak: 14 - missed,
      medications,
    };
  },

  'GET /doctors/me/results': (asked, world) => ({
    radiologyOrders: imagingOrders(world).filter(({ doctorId }) => doctorId === signedIn(asked).user.userId),
  }),
  'GET /doctors/me/earnings': (asked, world) => {
    const completed = completedBy(asked, world);
    // The dates are compared as text. A visit without an end becomes an empty string, which is
    // greater than no other, so it isn't counted.
    const today = completed.filter(({ endedAt = '' }) => endedAt > daysAgo(1)).length * FEE;
    // Three completed visits, one of them recent, give 7500 for today and 22500 in total. A doctor
    // with none gets an empty object instead of zeros.
    return completed.length ? { today, total: completed.length * FEE, pending: today, currency: 'NGN' } : {};
  },
  'GET /analytics/doctors/me': (asked, world) => {
    const own = visitsOf(asked, world);
    const completed = completedBy(asked, world).length;
    // Leaves before the rates are worked out; past this point own has at least one visit, so the
    // divisions below can't be by zero.
    if (!completed) return {};
    const byType: Record<string, number> = {};
    for (const { type } of own) byType[type] = (byType[type] ?? 0) + 1;
    const noShows = own.filter(({ status }) => status === 'no_show').length;
    // Both rates are fractions of all the doctor's visits, open ones included: 8 completed and 1
    // missed out of 10 give 0.8 and 0.1.
    return {
      volume: { total: own.length, byType },
      outcomes: { completionRate: completed / own.length, noShowRate: noShows / own.length },
      responseTime: { averageMinutes: 12.6 },
      duration: { completedAvgMinutes: 20, completedSampleSize: completed },
      slaAdherence: { onTrackRate: 0.92 },
      rating: { average: 4.7 },
    };
  },
};

const visitsOf = (asked: Asked, world: World) =>
  visits(world).filter(({ doctorId }) => doctorId === signedIn(asked).user.userId);

/**
 * Builds on visitsOf, so it counts the signed-in doctor's visits only.
 */
const completedBy = (asked: Asked, world: World) =>
  visitsOf(asked, world).filter(({ status }) => status === 'completed');

/**
 * Picks the fields one by one, so the rest of the patient's record doesn't slip into the answer;
 * bloodGroup goes out as bloodType.
 */
const identityOf = ({ patientId, name, age, gender, dateOfBirth, phone, bloodGroup }: Patient) => ({
  patientId,
  name,
  age,
  gender,
  dateOfBirth,
  phone,
  bloodType: bloodGroup,
  registered: true,
});

/**
 * Gathers everything held about one patient for the summary, the record and the adherence route.
 * The lists are built anew, and the entries given a date are copies, so adding it leaves the
 * stored records alone. Vitals keep the order of the visits, and a reading without its own time
 * takes that of its visit.
 */
function historyOf({ patientId }: Patient, world: World) {
  const isOwn = (record: { patientId?: string }) => record.patientId === patientId;
  const seen = visitsOfPatient(world, patientId);
  const prescribed = prescriptions(world).filter(isOwn);
  const orders = labOrders(world).filter(isOwn);
  return {
    seen,
    vitals: seen.flatMap(({ vitals, createdAt }) =>
      vitals ? { ...vitals, date: vitals.recordedAt ?? createdAt } : [],
    ),
    prescribed: prescribed.map((prescription) => ({ ...prescription, date: prescription.createdAt })),
    medicines: prescribed.flatMap(({ medications }) => medications),
    orders,
    labResults: releasedLabResults(orders).map((result) => ({
      ...result,
      date: result.createdAt,
      summary: `${result.value} ${result.unit}`.trim(),
    })),
    radiologyOrders: imagingOrders(world).filter(isOwn),
    radiologyResults: releasedImagingResults(world).filter(isOwn),
  };
}

function summaryOf(visit: Visit, world: World) {
  const patient = patientOf(world, visit.patientId);
  // What is left in imaging is radiologyOrders and radiologyResults, which go into the answer
  // under those names. A field added to historyOf would land there too unless it is named here.
  const { seen, vitals, prescribed, medicines, orders, labResults, ...imaging } = historyOf(patient, world);
  // Leaves out the visit being summed up by comparing objects, not ids, so both lookups have to
  // hand out the same object for it.
  const before = seen.filter((other) => other !== visit && other.status === 'completed');
  // Takes the first as the most recent, which relies on visitsOfPatient listing the newest first;
  // the blood pressures below rest on the same order.
  const [last] = before;
  // Readings without a blood pressure are skipped, so the two compared may lie several visits
  // apart. With fewer than two, previous is undefined and no trend is given.
  const [latest, previous] = vitals.map((entry: Record<string, unknown>) => entry.bloodPressure).filter(Boolean);
  // What the visit itself holds goes before the brief or the history, and because of ?? even an
  // empty list or text there counts as an answer. The reverse() below turns vitals oldest first in
  // place; latest and previous have been read by then, and the array belongs to this call alone.
  return {
    patient: identityOf(patient),
    allergies: patient.allergies,
    chronicConditions: patient.conditions,
    currentMedications: visit.currentMedications ?? medicines,
    structuredHistory: visit.structuredHistory,
    pastSurgical: visit.pastSurgical,
    familyHistory: visit.familyHistory ?? visit.brief?.familyHistory,
    socialHistory: visit.socialHistory ?? visit.brief?.socialHistory,
    nurseIntakeNotes: visit.nurseIntakeNotes ?? visit.brief?.nurseNotes,
    pointOfCareTests: visit.pointOfCareTests,
    intakeHistoryGaps: visit.historyGaps,
    longitudinalSynthesis: {
      isReturningPatient: !!last,
      visitCount: before.length,
      clinicalNarrative: `${patient.age}-year-old with ${patient.conditions.join(' and ').toLowerCase() || 'no known long-term illness'}.`,
      lastVisitSummary: last?.diagnosis,
      activeFlags: visit.redFlags,
      keyTrends: previous ? [{ metric: 'Blood pressure', latest, previous }] : [],
    },
    recentVitals: vitals.reverse(),
    priorConsultations: before.map((other) => ({
      ...asConsultation(other),
      date: other.createdAt,
      notePreview: other.notes,
      addendumCount: other.addendums.length,
    })),
    activePrescriptions: prescribed,
    labOrders: orders,
    recentLabResults: labResults,
    ...imaging,
  };
}
