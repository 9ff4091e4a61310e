import { AgeCaption } from '@/ui/AgeCaption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Text } from '@/ui/Text';

import { ALARMING, news2BadgeTone, news2ClinicalResponse } from './news2';
import type { AdmissionVitalsRecord } from './reading';

interface ScoreCardProps {
  /** The newest first. */
  vitals: readonly AdmissionVitalsRecord[];
  /** Newer ones are on their way: an alarm stands until they are in, an all-clear doesn't. */
  isOutdated: boolean;
}

/** How the patient is by the newest reading, and where that one lacks a sign, by the newest complete one too. */
export function ScoreCard({ vitals, isOutdated }: ScoreCardProps) {
  const [latest] = vitals;
  if (!latest) return null;
  const { score, triggers, missing } = latest.news2;
  const isAlarm = score >= ALARMING;
  const isJudged = isAlarm || (!missing.length && !isOutdated);
  const { label, tone } = news2BadgeTone(score, isJudged);
  const complete = missing.length > 0 && vitals.find(({ news2 }) => !news2.missing.length);
  const isFormerAlarm = complete && complete.news2.score >= ALARMING;
  const former = complete && (isFormerAlarm || !isOutdated) && news2BadgeTone(complete.news2.score);
  return (
    <Card gap="sm" tone={isFormerAlarm && former ? former.tone : tone} tinted elevation="none">
      <CardHead isHeading title="🩺 Bedside NEWS2 Acuity Score">
        {isJudged && <Text strong>Score {score}</Text>}
      </CardHead>
      <Text variant="heading" tone={tone}>
        {isOutdated && !isAlarm ? 'Newer vitals are on their way' : label}
      </Text>
      {isJudged && <Text>{news2ClinicalResponse(score)}</Text>}
      {missing.length > 0 && <Text>Not measured: {missing.join(', ')}</Text>}
      {triggers.length > 0 && <Text variant="caption">Triggers: {triggers.join(', ')}</Text>}
      <AgeCaption since={latest.at} />
      {complete && former && (
        <>
          <Text strong tone={isFormerAlarm ? former.tone : undefined}>
            Last complete score: {former.label}
          </Text>
          {isFormerAlarm && <Text>{news2ClinicalResponse(complete.news2.score)}</Text>}
          <AgeCaption since={complete.at} />
        </>
      )}
    </Card>
  );
}
