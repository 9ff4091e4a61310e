import { academyApi } from '@/core/api/endpoints/academy';
import { getErrorMessage } from '@/core/api/errors';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { useNetworkState } from '@/core/data/useNetworkState';
import { trainingModuleCacheKey } from '@/core/rules/academy';
import { Bullets } from '@/ui/Bullets';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { LoadingList } from '@/ui/LoadingList';
import { Notice } from '@/ui/Notice';
import { Text } from '@/ui/Text';

import { TrainingError } from '../notices';
import type { AcademyEnrollmentDetail, CourseModule } from './enrollment';
import { type Lesson, readLessons } from './lessons';
import { LessonLink, LessonText } from './LessonText';
import { StartButton } from './StartButton';
import type { Player, Step } from './usePlayer';

interface ModuleContentViewProps {
  enrollmentId: string;
  module: CourseModule;
  detail: AcademyEnrollmentDetail;
  player: Player;
}

const NEVER_OPENED =
  'You are offline and this module has not been opened on this phone before. Connect to the internet to read it.';

/** One module. Its lessons are kept on the phone once they have been opened. */
export function ModuleContentView({ enrollmentId, module, detail, player }: ModuleContentViewProps) {
  const { online } = useNetworkState();
  const {
    data: lessons,
    loading,
    error,
    stale,
    refresh,
  } = useCachedQuery(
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
      {!lessons &&
        (error && !loading ? (
          <TrainingError
            title="This module did not load"
            message={online ? getErrorMessage(error, 'We could not load this module.') : NEVER_OPENED}
            onRetry={refresh}
          />
        ) : (
          <LoadingList count={2} />
        ))}
      {lessons && stale && error && <Notice tone="warning" text="Showing the copy saved on this phone." />}
      {lessons?.map((lesson, place) => (
        <LessonCard key={lesson.id || place} lesson={lesson} detail={detail} player={player} />
      ))}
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
        <Card gap="sm">
          <Text strong>{practical.required ? 'Practical check' : 'Practical check (optional)'}</Text>
          <Text muted>A Quenmara assessor will watch you do these steps and sign them off.</Text>
          <Bullets lines={practical.checklist} />
          {practical.signoff ? <Text tone="success">{practical.signoff}</Text> : <Caption text="Not signed off yet." />}
        </Card>
      )}
    </>
  );
}

function LessonCard({
  lesson,
  detail,
  player,
}: { lesson: Lesson } & Pick<ModuleContentViewProps, 'detail' | 'player'>) {
  const { id, title, minutes, bodyMarkdown, keyPoints, sources } = lesson;
  const step: Step = { kind: 'lesson', id };
  return (
    <Card gap="sm">
      <Text variant="heading" role="heading" aria-level={3}>
        {title}
      </Text>
      <Caption text={`About ${minutes} minutes`} />
      <LessonText markdown={bodyMarkdown} />
      {keyPoints.length > 0 && (
        <Card title="Key points" gap="xs" tone="success" tinted elevation="none">
          <Bullets lines={keyPoints} />
        </Card>
      )}
      {sources.length > 0 && <Text variant="label">Sources</Text>}
      {sources.map(({ name, url }, place) =>
        url ? <LessonLink key={place} variant="caption" text={name} href={url} /> : <Caption key={place} text={name} />,
      )}
      {detail.lessonsDone.includes(id) ? (
        <Text variant="label" tone="success">
          Lesson done
        </Text>
      ) : (
        detail.isActive && (
          <Button
            label="Mark lesson as done"
            variant="outline"
            size="sm"
            {...player.stateOf(step)}
            onPress={() => player.take(step)}
          />
        )
      )}
    </Card>
  );
}
