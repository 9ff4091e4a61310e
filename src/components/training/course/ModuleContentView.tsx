import { academyApi } from '@/core/api/endpoints/academy';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { trainingModuleCacheKey } from '@/core/rules/training/academy';
import { Bullets } from '@/ui/Bullets';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';

import { TrainingRead } from '../TrainingRead';
import type { AcademyEnrollmentDetail, CourseModule } from './enrollment';
import { LessonCard } from './LessonCard';
import { readLessons } from './lessons';
import { StartButton } from './StartButton';
import type { Player, Step } from './usePlayer';

interface ModuleContentViewProps {
  enrollmentId: string;
  module: CourseModule;
  detail: AcademyEnrollmentDetail;
  player: Player;
}

const WORDS = {
  title: 'This module did not load',
  fail: 'We could not load this module.',
  offline:
    'You are offline and this module has not been opened on this phone before. Connect to the internet to read it.',
  savedCopy: 'Showing the copy saved on this phone.',
};

/** One module. Its lessons are kept on the phone once they have been opened. */
export function ModuleContentView({ enrollmentId, module, detail, player }: ModuleContentViewProps) {
  const read = useCachedQuery(
    trainingModuleCacheKey(enrollmentId, module.id),
    async () => readLessons(await academyApi.module(enrollmentId, module.id)),
    { ttlMs: 86_400_000 },
  );
  const { quiz, practical } = module;
  const quizStep: Step = { kind: 'quiz', id: module.id, title: module.title };
  return (
    <>
      <Card gap="xs">
        <Text variant="heading" role="heading" aria-level={2}>
          {module.heading}
        </Text>
        <Bullets lines={module.outcomes} />
      </Card>
      <TrainingRead of={read} words={WORDS} skeletons={2}>
        {(lessons) =>
          lessons.map((lesson, place) => (
            <LessonCard key={lesson.id || place} lesson={lesson} detail={detail} player={player} />
          ))
        }
      </TrainingRead>
      <Card title="Module quiz">
        <Text muted>
          {quiz.questionCount} questions · pass mark {quiz.passMark}%. You can take it again until you pass.
        </Text>
        {quiz.best !== null && <Text>{`Best score: ${quiz.best}%${quiz.passed ? ' (passed)' : ''}`}</Text>}
        {detail.isActive && (
          <StartButton label="Start quiz" {...player.stateOf(quizStep)} onPress={() => player.take(quizStep)} />
        )}
      </Card>
      {practical.checklist.length > 0 && (
        <Card title={practical.required ? 'Practical check' : 'Practical check (optional)'}>
          <Text muted>A Quenmara assessor will watch you do these steps and sign them off.</Text>
          <Bullets lines={practical.checklist} />
          {practical.signoff ? <Text tone="success">{practical.signoff}</Text> : <Caption text="Not signed off yet." />}
        </Card>
      )}
    </>
  );
}
