import type { AcademyCertificate, AcademyEnrollment } from '@/components/shell/access/academyLearner';
import { trainingTone } from '@/components/shell/access/training';
import { trainingStatusLabel } from '@/core/rules/training/academy';
import { formatDate } from '@/core/rules/time';
import { labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { StatusBadge } from '@/ui/StatusBadge';

import { openCertificate, openCourse } from '../links';

export const CourseHead = ({ courseTitle = 'Course', status }: { courseTitle?: string; status?: string }) => (
  <CardHead title={courseTitle}>
    <StatusBadge label={trainingStatusLabel(status)} tone={trainingTone(status)} />
  </CardHead>
);

const WAYS_IN = { active: 'Continue training', completed: 'Review the course' };

export function EnrollmentCard({ enrollment }: { enrollment: AcademyEnrollment }) {
  const { enrollmentId, status, completion } = enrollment;
  const passed = completion?.quizzes.filter((quiz) => quiz.passed).length;
  const wayIn = labelOf(WAYS_IN, status, undefined);
  return (
    <Card gap="sm">
      <CourseHead {...enrollment} />
      {completion && (
        <Caption
          text={`${completion.lessonsDone} of ${completion.lessonsTotal} lessons done. ${passed} of ${completion.quizzes.length} quizzes passed.`}
        />
      )}
      {!!wayIn && <Button label={wayIn} size="sm" onPress={() => openCourse(enrollmentId)} />}
    </Card>
  );
}

export const CertificateCard = ({ certificate }: { certificate: AcademyCertificate }) => (
  <Card gap="sm">
    <CourseHead {...certificate} />
    <Caption
      text={`Issued ${formatDate(certificate.issuedAt) || '—'} · Valid until ${formatDate(certificate.expiresAt) || '—'}`}
    />
    <Button
      label="View certificate"
      variant="outline"
      size="sm"
      onPress={() => openCertificate(certificate.certificateId)}
    />
  </Card>
);
