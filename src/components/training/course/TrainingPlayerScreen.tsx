import { useState } from 'react';

import { academyApi } from '@/core/api/endpoints/academy';
import { text } from '@/core/base/readers';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { useNetworkState } from '@/core/data/useNetworkState';
import { isAcademyLearnerRole, TRAINING_NAME } from '@/core/rules/training/academy';
import { labelOf } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { Text } from '@/ui/Text';

import { QuizRunner } from '../assessment/QuizRunner';
import { openCertificate } from '../links';
import { InlineError, TrainingDisclaimer } from '../notices';
import { TrainingRead } from '../TrainingRead';
import { type AcademyEnrollmentDetail, readEnrollmentDetail } from './enrollment';
import { FinalExamCard } from './FinalExamCard';
import { ModuleContentView } from './ModuleContentView';
import { ModuleTabs } from './ModuleTabs';
import { usePlayer } from './usePlayer';

const FRAME = {
  scroll: true,
  gap: 'base',
  subtitle: 'Quenmara Training · internal course',
  back: '/training',
  // A line of a lesson stays short enough to be read.
  maxWidth: 720,
} as const;

const WORDS = {
  title: 'This course did not load',
  fail: 'We could not load this course.',
  offline:
    'You are offline and this course has not been opened on this phone before. Connect to the internet, then try again.',
};

/** One course: its lessons to read, its quizzes and its exam. */
export function TrainingPlayerScreen() {
  const enrollmentId = text(useRouteParams().enrollmentId) ?? '';
  const isLearner = useAuthStore((session) => isAcademyLearnerRole(session.user?.role));
  if (isLearner) return <Course key={enrollmentId} enrollmentId={enrollmentId} />;
  return (
    <Screen {...FRAME} title={TRAINING_NAME}>
      <Notice
        tone="info"
        text="Quenmara Training courses are for medicine store (PPMV) owners and staff. Staff training work is on the web console."
      />
    </Screen>
  );
}

function Course({ enrollmentId }: { enrollmentId: string }) {
  const { online } = useNetworkState();
  const read = useCachedQuery(
    `pro.academy.enrollment.${encodeURIComponent(enrollmentId)}`,
    async () => readEnrollmentDetail(await academyApi.enrollment(enrollmentId)),
    { ttlMs: 60_000, enabled: !!enrollmentId },
  );
  const { data: course, refresh } = read;
  const player = usePlayer(enrollmentId, refresh);
  const [chosenId, choose] = useState<string>();
  const title = course?.title ?? TRAINING_NAME;

  if (course && player.opened)
    return <QuizRunner {...player.opened} course={title} refresh={refresh} onLeave={player.leave} />;

  const module = chosenId ? course?.modules.find(({ id }) => id === chosenId) : course?.modules[0];
  return (
    <Screen
      {...FRAME}
      title={title}
      refreshing={read.isRefreshing}
      onRefresh={refresh}
      // The buttons that can fail stand at the end of a long lesson, where the top of the page is out of sight.
      footer={player.problem && <InlineError {...player.problem} />}
    >
      <TrainingRead of={read} words={WORDS} skeletons={3}>
        {(detail) => (
          <>
            {!online && (
              <Notice
                tone="warning"
                text="You are offline. Lessons you have opened before can still be read. Quizzes, the exam and saving progress need a connection."
              />
            )}
            <Standing detail={detail} />
            <ModuleTabs modules={detail.modules} currentId={module?.id} onChoose={choose} />
            {module && (
              <ModuleContentView
                key={module.id}
                enrollmentId={enrollmentId}
                module={module}
                detail={detail}
                player={player}
              />
            )}
            <FinalExamCard detail={detail} player={player} />
            <TrainingDisclaimer text={detail.disclaimer} />
          </>
        )}
      </TrainingRead>
    </Screen>
  );
}

const FINISHED = {
  certified: 'You have finished this course. You can still read the lessons.',
  assessed:
    'You have finished every part of this course. A Quenmara assessor will review it and issue your certificate.',
};

function Standing({ detail }: { detail: AcademyEnrollmentDetail }) {
  const { isActive, applicationStatus, certificateId, tally, finalExam } = detail;
  return (
    <>
      {!isActive && (
        <Notice
          tone="info"
          text={labelOf(FINISHED, applicationStatus, 'This enrolment is not active, so progress cannot be saved.')}
        />
      )}
      {!!certificateId && (
        <Button
          label="View your certificate"
          variant="outline"
          size="sm"
          onPress={() => openCertificate(certificateId)}
        />
      )}
      <Card title="Your progress" gap="xs">
        <Text muted>{tally}</Text>
        {finalExam.best !== null && <Text muted>Best final exam score: {finalExam.best}%</Text>}
      </Card>
    </>
  );
}
