import { useState } from 'react';

import { Bullets } from '@/ui/Bullets';
import { Card } from '@/ui/Card';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Text } from '@/ui/Text';

import type { AcademyEnrollmentDetail } from './enrollment';
import { StartButton } from './StartButton';
import type { Player, Step } from './usePlayer';

const EXAM: Step = { kind: 'final' };

export function FinalExamCard({ detail, player }: { detail: AcademyEnrollmentDetail; player: Player }) {
  const { questionCount, timeLimitMinutes, passMark, attemptsPerDay, best, passed, isReady } = detail.finalExam;
  const [isAsking, setAsking] = useState(false);
  const startFinal = () => {
    setAsking(false);
    player.take(EXAM);
  };
  return (
    <Card title="Final exam">
      <Text muted>
        {questionCount} questions · {timeLimitMinutes} minutes · pass mark {passMark}% · up to {attemptsPerDay} attempts
        in 24 hours.
      </Text>
      {passed && <Text tone="success">Passed with {best ?? '—'}%.</Text>}
      {!passed && isReady && detail.isActive && (
        <StartButton label="Start final exam" {...player.stateOf(EXAM)} onPress={() => setAsking(true)} />
      )}
      {!passed && !isReady && <Text>Finish every lesson and pass every module quiz to open the final exam.</Text>}
      {detail.missing.length > 0 && <Text variant="label">What is left to do</Text>}
      <Bullets lines={detail.missing} />
      <ConfirmSheet
        visible={isAsking}
        title="Start the final exam?"
        text={`The final exam has ${questionCount} questions and a ${timeLimitMinutes}-minute time limit. You can make up to ${attemptsPerDay} attempts in 24 hours, and starting uses one. The timer starts now and keeps running if you leave.`}
        verb="Start"
        cancel="Not now"
        onConfirm={startFinal}
        onClose={() => setAsking(false)}
      />
    </Card>
  );
}
