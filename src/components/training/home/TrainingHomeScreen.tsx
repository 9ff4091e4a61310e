import { useState } from 'react';

import type { AcademyLearnerProfile } from '@/components/shell/access/academyLearner';
import { useTrainingAccess } from '@/components/shell/access/useTrainingAccess';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import type { ReadResult } from '@/core/data/useReading';
import { TRAINING_NAME } from '@/core/rules/training/academy';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';

import { TrainingDisclaimer } from '../notices';
import { TrainingRead } from '../TrainingRead';
import { Applications } from './Applications';
import { type AcademyCourse, loadCourses } from './courses';
import { CertificateCard, EnrollmentCard } from './LearnerCards';
import { OpenCourses } from './OpenCourses';

const FOR_WHOM = 'Quenmara Training is for medicine store (PPMV) owners and staff.';
const WORDS = {
  title: 'Quenmara Training did not load',
  fail: 'We could not load Quenmara Training.',
  savedCopy: 'You are offline or the server did not answer. Showing what was saved on this phone.',
};

/** What a learner is taking, has earned and has asked for, and what else is on offer. */
export function TrainingHomeScreen() {
  const access = useTrainingAccess();
  const { isLearnerRole, eligible, isRefreshing, refresh } = access;
  const courses = useCachedQuery('pro.academy.courses', loadCourses, { ttlMs: 300_000, enabled: eligible });
  const refreshAll = () => void Promise.all([refresh(), eligible && courses.refresh()]);
  return (
    <Screen
      scroll
      gap="base"
      title={TRAINING_NAME}
      subtitle="Free internal training for medicine store owners and staff."
      refreshing={isRefreshing}
      onRefresh={isLearnerRole ? refreshAll : undefined}
    >
      <Card gap="xs" sunken>
        <TrainingDisclaimer />
        <Caption text="This training does not replace the mandatory entry-point training of the pharmacy council (PCN)." />
      </Card>
      {isLearnerRole ? (
        <TrainingRead of={{ ...access, data: access.me }} words={WORDS} skeletons={3}>
          {(me) => <Learner me={me} courses={courses} refresh={refresh} />}
        </TrainingRead>
      ) : (
        <Notice tone="info" text={`${FOR_WHOM} Staff training work is on the web console.`} />
      )}
    </Screen>
  );
}

interface LearnerProps {
  me: AcademyLearnerProfile;
  courses: ReadResult<AcademyCourse[]>;
  refresh: () => Promise<void>;
}

function Learner({ me, courses, refresh }: LearnerProps) {
  const { learner, enrollments, certificates, applications } = me;
  const [success, setSuccess] = useState<string>();
  return (
    <>
      {!!success && <Notice tone="success" text={success} />}
      {!learner.eligible && (
        <Card title="Quenmara Training is not open to this account" gap="xs">
          <Text muted>{learner.reason ?? FOR_WHOM}</Text>
        </Card>
      )}
      <Columns>
        <Column>
          {enrollments.length > 0 && (
            <Section title="Your training">
              {enrollments.map((enrollment, place) => (
                <EnrollmentCard key={enrollment.enrollmentId || place} enrollment={enrollment} />
              ))}
            </Section>
          )}
          {certificates.length > 0 && (
            <Section title="Your certificates">
              {certificates.map((certificate, place) => (
                <CertificateCard key={certificate.certificateId || place} certificate={certificate} />
              ))}
            </Section>
          )}
          <Applications
            applications={applications}
            refresh={refresh}
            onWithdrawn={() => setSuccess('Application withdrawn.')}
          />
        </Column>
        {learner.eligible && (
          <Column>
            <OpenCourses courses={courses} me={me} refresh={refresh} onApplied={setSuccess} />
          </Column>
        )}
      </Columns>
    </>
  );
}
