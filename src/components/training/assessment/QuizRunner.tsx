import { useState } from 'react';

import { type AcademyAttempt, type AcademyQuestion, describeAttemptResult } from '@/core/rules/training/academy';
import { formatDateTime } from '@/core/rules/time';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Screen } from '@/ui/screens/Screen';
import { Text } from '@/ui/Text';

import { Questions } from './Questions';

interface QuizRunnerProps {
  attempt: AcademyAttempt;
  title: string;
  course: string;
  clockOffset?: number;
  /** Reads the course again. */
  refresh: () => unknown;
  onLeave: () => void;
}

/**
 * A quiz or the exam, in place of its course: first the questions, then how it went. Answers wait for whoever leaves it,
 * while the app runs.
 */
export function QuizRunner({ attempt, title, course, clockOffset = 0, refresh, onLeave }: QuizRunnerProps) {
  const [result, setResult] = useState(attempt.status === 'in_progress' ? undefined : attempt);
  const frame = { scroll: true, gap: 'base', title, subtitle: course, back: '/training', maxWidth: 720 } as const;
  const questions = { frame, attempt, clockOffset, refresh, onLeave };
  if (!result) return <Questions {...questions} onResult={setResult} />;
  return (
    <Screen {...frame}>
      <Result result={result} questions={attempt.questions} />
      <Button label="Back to the course" variant="outline" onPress={onLeave} />
    </Screen>
  );
}

function Result({ result, questions }: { result: AcademyAttempt; questions?: AcademyQuestion[] }) {
  const { headline, scoreLine, advice, retryAt, correctLine, items } = describeAttemptResult(result, questions);
  const isPassed = result.passed && result.status !== 'expired';
  const from = formatDateTime(retryAt);
  return (
    <>
      <Card gap="xs" tone={isPassed ? 'success' : 'warning'} tinted elevation="none" accessibilityRole="status">
        <Text variant="heading">{headline}</Text>
        <Text>{scoreLine}</Text>
        {!!advice && <Text>{advice}</Text>}
        {!!from && <Text>You can retake this quiz from {from}.</Text>}
        {!!correctLine && <Text>{correctLine}</Text>}
      </Card>
      {items.map(({ number, stem, correct, rightAnswer, explanation }) => (
        <Card key={number} gap="xs" tone={correct ? undefined : 'danger'}>
          <Text variant="label">
            {correct ? 'Correct' : 'Wrong'}: {number}. {stem}
          </Text>
          {!!rightAnswer && <Text>Right answer: {rightAnswer}</Text>}
          {!!explanation && <Text muted>{explanation}</Text>}
        </Card>
      ))}
    </>
  );
}
