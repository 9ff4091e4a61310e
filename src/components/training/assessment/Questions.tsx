import { useState } from 'react';

import { getErrorMessage } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';
import { useNetworkState } from '@/core/data/useNetworkState';
import { type AcademyAttempt, OFFLINE_ASSESSMENT_MESSAGE } from '@/core/rules/training/academy';
import { formatCountdown } from '@/core/rules/countdown';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { Notice } from '@/ui/Notice';
import { RadioRows } from '@/ui/fields/RadioRows';
import { Screen, type ScreenProps } from '@/ui/screens/Screen';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/sending/useAction';
import { useDraft } from '@/ui/sending/useDraft';

import { InlineError } from '../notices';
import { submitAttempt } from './attempt';
import { useCountdown } from './useCountdown';

interface QuestionsProps {
  frame: ScreenProps;
  attempt: AcademyAttempt;
  clockOffset: number;
  /** Reads the course again. */
  refresh: () => unknown;
  onResult: (result: AcademyAttempt) => void;
  onLeave: () => void;
}

export function Questions({ frame, attempt, clockOffset, refresh, onResult, onLeave }: QuestionsProps) {
  const { attemptId, questions = [], passMark } = attempt;
  const { online } = useNetworkState();
  const [answers, setAnswers] = useDraft<Record<string, string>>(`attempt ${attemptId}`, NO_ANSWERS);
  const [failure, setFailure] = useState<string>();
  const [isAsking, setAsking] = useState(false);
  const { run, busy } = useAction();

  const submit = () => {
    setAsking(false);
    setFailure(undefined);
    void run('submit', () => submitAttempt(attemptId, answers), {
      word: wordsOf,
      say: setFailure,
      then: onResult,
      // Time is running: no button waits for it.
      refresh: () => void refresh(),
    });
  };
  const remaining = useCountdown(attempt, clockOffset, !busy(), submit);
  const answered = Object.keys(answers).length;
  return (
    <Screen {...frame} headerRight={remaining !== null && <Countdown remaining={remaining} />}>
      <Text muted>
        Choose one answer for each question. Pass mark: {passMark}%.
        {remaining !== null && ' The timer keeps running if you leave this screen.'}
      </Text>
      {!online && <Notice tone="warning" text={OFFLINE_ASSESSMENT_MESSAGE} />}
      {questions.map(({ questionId, stem, options }, place) => (
        <Card key={place}>
          <RadioRows
            label={`${place + 1}. ${stem}`}
            options={options.map(({ id, text }) => ({ value: id, label: text, disabled: busy() }))}
            value={answers[questionId] ?? null}
            onChange={(option) => setAnswers((now) => ({ ...now, [questionId]: option }))}
          />
        </Card>
      ))}
      {!!failure && <InlineError message={failure} onRetry={submit} />}
      <Button
        label={`Submit answers (${answered}/${questions.length})`}
        loading={busy()}
        onPress={answered < questions.length ? () => setAsking(true) : submit}
      />
      <Button label="Leave for now" variant="ghost" disabled={busy()} onPress={onLeave} />
      <ConfirmSheet
        visible={isAsking}
        title="Submit now?"
        text={`You have answered ${answered} of ${questions.length} questions. Unanswered questions count as wrong.`}
        verb="Submit"
        cancel="Keep answering"
        onConfirm={submit}
        onClose={() => setAsking(false)}
      />
    </Screen>
  );
}

const wordsOf = (failure: unknown) =>
  netStatus.getState().online
    ? getErrorMessage(failure, 'We could not send your answers. Check your connection and try again.')
    : `${OFFLINE_ASSESSMENT_MESSAGE} Your answers are still here.`;

const NO_ANSWERS = {};

const HURRY_MS = 300_000;

const Countdown = ({ remaining }: { remaining: number }) => (
  <Text
    strong
    role="timer"
    tone={remaining < HURRY_MS ? 'danger' : undefined}
    aria-label={`Time left ${formatCountdown(remaining)}`}
    aria-live="polite"
  >
    {formatCountdown(remaining)} left
  </Text>
);
