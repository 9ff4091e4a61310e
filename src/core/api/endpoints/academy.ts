import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

/** An address can lack its identifier; the call then goes out without it, for the server to refuse. */
type MaybeId = Id | null | undefined;
const at = (texts: TemplateStringsArray, ...ids: MaybeId[]) => path(texts, ...ids.map((id) => id ?? ''));

export interface AcademyApplication {
  courseId: string;
  motivation?: string;
  nomineeUserId?: string;
}

export const academyApi = {
  me: () => apiClient.get('/academy/me'),
  courses: () => apiClient.get('/academy/courses'),
  nominees: () => apiClient.get('/academy/nominees'),
  apply: (application: AcademyApplication) => apiClient.post('/academy/applications', application),
  withdraw: (applicationId: MaybeId, note?: string) =>
    apiClient.post(at`/academy/applications/${applicationId}/withdraw`, note ? { note } : {}),

  enrollment: (enrollmentId: MaybeId) => apiClient.get(at`/academy/enrollments/${enrollmentId}`),
  module: (enrollmentId: MaybeId, moduleId: MaybeId) =>
    apiClient.get(at`/academy/enrollments/${enrollmentId}/modules/${moduleId}`),
  completeLesson: (enrollmentId: MaybeId, lessonId: MaybeId) =>
    apiClient.post(at`/academy/enrollments/${enrollmentId}/lessons/${lessonId}/complete`),

  startQuiz: (enrollmentId: MaybeId, moduleId: MaybeId) =>
    apiClient.post(at`/academy/enrollments/${enrollmentId}/modules/${moduleId}/quiz`),
  /** An exam that runs already must come back as one that is resumed, not as the answer to a former press. */
  startFinalExam: (enrollmentId: MaybeId) =>
    apiClient.post(at`/academy/enrollments/${enrollmentId}/final-exam`, undefined, { isHarmless: true }),
  attempt: (attemptId: MaybeId) => apiClient.get(at`/academy/attempts/${attemptId}`),
  /** Takes the chosen option of each question answered. A try that hangs must leave time for another. */
  submitAttempt: (attemptId: MaybeId, answers: Record<string, string>) =>
    apiClient.post(at`/academy/attempts/${attemptId}/submit`, { answers }, { limit: 20_000 }),
  certificate: (certificateId: MaybeId) => apiClient.get(at`/academy/certificates/${certificateId}`),
};
