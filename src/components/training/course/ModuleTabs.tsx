import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Pressable } from '@/ui/Pressable';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';

import type { CourseModule } from './enrollment';

interface ModuleTabsProps {
  modules: CourseModule[];
  currentId?: string;
  onChoose: (id: string) => void;
}

export const ModuleTabs = ({ modules, currentId, onChoose }: ModuleTabsProps) =>
  modules.length > 0 && (
    <Section title="Modules">
      <Row role="tablist" equal={260}>
        {modules.map(({ id, heading, isDone, lessonsDone, lessonCount, quiz }) => (
          <Pressable key={id} role="tab" aria-selected={id === currentId} onPress={() => onChoose(id)}>
            <Card elevation="none" tone={id === currentId ? 'primary' : undefined} tinted={id === currentId}>
              <Text variant="label">{dots(isDone && 'Done', heading)}</Text>
              <Caption
                text={dots(`${lessonsDone}/${lessonCount} lessons`, quiz.best !== null && `quiz ${quiz.best}%`)}
              />
            </Card>
          </Pressable>
        ))}
      </Row>
    </Section>
  );
