/*
 * Answers the academy requests about people and their applications: a learner's own page, the
 * course list, nominees, certificates, applying and withdrawing. The handlers read and change the
 * records that academy(world) hands them, and take course, status and completion from learning, so
 * both areas report the same progress. An enrollment is known to the client by its application's
 * id, sent as enrollmentId, which the learning routes then look up.
 */
import { found, Refusal, signedIn, type Area } from '../../api';
import { nameOf } from '../../people';
import { academy, COURSES, PASS_MARK, type Enrollment } from '../../records/academy';
import { dayIn, now } from '../../records/when';
import type { World } from '../../world';
import { completionOf, courseOf, statusOf } from './learning';

/**
 * Gives undefined when no account matches, so an application that nobody nominated has no
 * nominatedByName instead of failing.
 */
function nameOfUser(world: World, id?: string) {
  const account = world.accounts.find(({ user }) => user.userId === id);
  return account && nameOf(account);
}

/**
 * The dates are counted from the current day, not read from the enrollment. From -40 to 690 is 730
 * days, which agrees with the 24 months that the course list states.
 */
const certificateOf = (world: World, { certificateId, application }: Enrollment) => ({
  certificateId,
  status: 'valid',
  learnerDisplayName: nameOfUser(world, application.learnerId),
  courseTitle: courseOf(application.courseId).title,
  issuedAt: dayIn(-40),
  expiresAt: dayIn(690),
});

export const learnerArea: Area = {
  'GET /academy/me': (asked, world) => {
    const { userId, role } = signedIn(asked).user;
    const { applications, enrollments } = academy(world);
    // The learner sits on the application, not on the enrollment itself.
    const own = enrollments.filter(({ application }) => application.learnerId === userId);
    return {
      learner: { eligible: ['medicine_store_attendant', 'pharmacy_admin'].includes(role) },
      canNominate: role === 'pharmacy_admin',
      enrollments: own.map((enrollment) => ({
        enrollmentId: enrollment.application.applicationId,
        courseTitle: courseOf(enrollment.application.courseId).title,
        status: statusOf(enrollment),
        completion: completionOf(enrollment),
      })),
      certificates: own.filter(({ certificateId }) => certificateId).map((one) => certificateOf(world, one)),
      applications: applications
        .filter(({ learnerId, nominatedById }) => [learnerId, nominatedById].includes(userId))
        .map((application) => ({
          ...application,
          courseTitle: courseOf(application.courseId).title,
          learnerDisplayName: nameOfUser(world, application.learnerId),
          nominatedByName: nameOfUser(world, application.nominatedById),
        })),
    };
  },
  'GET /academy/courses': () =>
    COURSES.map(({ modules, ...course }) => {
      // Modules are taken out of the course and only counted here, so the list carries neither
      // lessons nor quiz questions with their answers.
      const lessons = modules.flatMap((module) => module.lessons);
      return {
        ...course,
        moduleCount: modules.length,
        lessonCount: lessons.length,
        totalMinutes: lessons.reduce((sum, { minutes }) => sum + minutes, 0),
        passMark: PASS_MARK,
        certificateValidityMonths: 24,
      };
    }),
  'GET /academy/nominees': (asked, world) => {
    // Keeps the whole account, because the filter below leaves out the caller by comparing
    // objects, not ids.
    const me = signedIn(asked);
    return world.accounts
      .filter((account) => account !== me && account.user.facilityId === me.user.facilityId)
      .map((account) => ({ userId: account.user.userId, displayName: nameOf(account) }));
  },
  'GET /academy/certificates/:certificateId': ({ param }, world) => {
    const holder = academy(world).enrollments.find(({ certificateId }) => certificateId === param('certificateId'));
    return certificateOf(world, found(holder, 'Certificate'));
  },

  'POST /academy/applications': (asked, world) => {
    const { userId } = signedIn(asked).user;
    // Looking the course up first refuses an unknown id before anything is stored.
    const { courseId } = courseOf(asked.body.courseId);
    // Without a nominee the caller applies for themselves.
    const learnerId = String(asked.body.nomineeUserId ?? userId);
    const { applications } = academy(world);
    // Counts per learner, whoever applied: a nomination blocks the learner's own application for
    // that course, and the other way round. A withdrawn one blocks nothing.
    if (
      applications.some((one) => one.courseId === courseId && one.learnerId === learnerId && one.status !== 'withdrawn')
    )
      throw new Refusal(409, 'There is already an application for this course');
    // Puts the newest first. nominatedById stays undefined when learner and caller are the same,
    // even if the caller named themselves as nominee.
    applications.unshift({
      applicationId: world.newId('application'),
      courseId,
      status: 'applied',
      learnerId,
      nominatedById: learnerId === userId ? undefined : userId,
      createdAt: now(),
    });
  },
  'POST /academy/applications/:applicationId/withdraw': ({ param }, world) => {
    const application = academy(world).applications.find(
      ({ applicationId }) => applicationId === param('applicationId'),
    );
    // Changes the stored record, after which the learner can apply for the same course again.
    found(application, 'Application').status = 'withdrawn';
  },
};
