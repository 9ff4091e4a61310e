import { fieldsOf, isRecord, listOf, text, type Loose } from '@/core/base/readers';
import { countOf, rowsOf } from '@/core/rules/answers';

/** What the training academy knows of one learner. */
export type AcademyLearnerProfile = ReturnType<typeof readAcademyLearner>;
export type AcademyEnrollment = ReturnType<typeof readEnrollment>;
export type AcademyCertificate = ReturnType<typeof readCertificate>;
export type AcademyApplication = ReturnType<typeof readApplication>;

export function readAcademyLearner(answer: unknown) {
  const profile = fieldsOf(answer);
  const learner = fieldsOf(profile.learner);
  return {
    learner: { eligible: learner.eligible === true, reason: text(learner.reason) },
    /** The learner may apply on behalf of the staff of their shop. */
    canNominate: profile.canNominate === true,
    enrollments: rowsOf(profile.enrollments, readEnrollment),
    certificates: rowsOf(profile.certificates, readCertificate),
    applications: rowsOf(profile.applications, readApplication),
  };
}

const readEnrollment = (enrollment: Loose) => {
  const { lessonsDone, lessonsTotal, quizzes } = fieldsOf(enrollment.completion);
  return {
    enrollmentId: text(enrollment.enrollmentId) ?? '',
    courseTitle: text(enrollment.courseTitle),
    status: text(enrollment.status),
    completion: isRecord(enrollment.completion)
      ? {
          lessonsDone: countOf(lessonsDone),
          lessonsTotal: countOf(lessonsTotal),
          quizzes: listOf(quizzes).map((quiz) => ({ passed: fieldsOf(quiz).passed === true })),
        }
      : undefined,
  };
};

const readCertificate = (certificate: Loose) => ({
  certificateId: text(certificate.certificateId) ?? '',
  courseTitle: text(certificate.courseTitle),
  status: text(certificate.status),
  issuedAt: certificate.issuedAt,
  expiresAt: certificate.expiresAt,
});

const readApplication = (application: Loose) => ({
  applicationId: text(application.applicationId) ?? '',
  courseId: text(application.courseId),
  courseTitle: text(application.courseTitle),
  status: text(application.status),
  learnerDisplayName: text(application.learnerDisplayName),
  nominatedByName: text(application.nominatedByName),
  createdAt: application.createdAt,
  rejectionReason: text(application.rejectionReason),
});
