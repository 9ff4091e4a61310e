import { Bullets } from '@/ui/Bullets';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';

import type { AcademyEnrollmentDetail } from './enrollment';
import type { Lesson } from './lessons';
import { LessonLink, LessonText } from './LessonText';
import type { Player, Step } from './usePlayer';

interface LessonCardProps {
  lesson: Lesson;
  detail: AcademyEnrollmentDetail;
  player: Player;
}

export function LessonCard({ lesson, detail, player }: LessonCardProps) {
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
