import { useState } from 'react';

import type { AcademyLearnerProfile } from '@/components/shell/access/academyLearner';
import { getErrorMessage } from '@/core/api/errors';
import type { ReadResult } from '@/core/data/useReading';
import { coursesWithOpenApplication } from '@/core/rules/training/academy';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';

import { InlineError } from '../notices';
import { ApplyForm } from './ApplyForm';
import type { AcademyCourse } from './courses';

interface OpenCoursesProps {
  courses: ReadResult<AcademyCourse[]>;
  me: AcademyLearnerProfile;
  /** Reads the learner again. */
  refresh: () => Promise<void>;
  onApplied: (words: string) => void;
}

export function OpenCourses({ courses, me: { canNominate, applications }, refresh, onApplied }: OpenCoursesProps) {
  const [formFor, setFormFor] = useState<string>();
  const appliedFor = coursesWithOpenApplication(applications);

  const actionOf = (courseId: string) => {
    // Also while the form is open: an application that got no answer may have arrived.
    if (appliedFor.has(courseId) && !canNominate)
      return <Caption text="You already have an application for this course." />;
    if (formFor === courseId) {
      return (
        <ApplyForm
          courseId={courseId}
          canNominate={canNominate}
          refresh={refresh}
          onDone={(words) => {
            setFormFor(undefined);
            onApplied(words);
          }}
          onCancel={() => setFormFor(undefined)}
        />
      );
    }
    return (
      <Button
        label={canNominate ? 'Apply or nominate staff' : 'Apply'}
        size="sm"
        onPress={() => setFormFor(courseId)}
      />
    );
  };
  return (
    <Section title="Courses open for applications">
      {!courses.data &&
        (courses.error && !courses.loading ? (
          <InlineError
            message={getErrorMessage(courses.error, 'We could not load the courses.')}
            onRetry={courses.refresh}
          />
        ) : (
          <LoadingList count={1} />
        ))}
      {courses.data?.length === 0 && <Text muted>No course is open right now. Please check again later.</Text>}
      {courses.data?.map(({ id, title, summary, facts }) => (
        <Card key={id} title={title}>
          {!!summary && <Text muted>{summary}</Text>}
          <Caption text={facts} />
          {actionOf(id)}
        </Card>
      ))}
    </Section>
  );
}
