import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';

import { PrepSheet } from './PrepSheet';
import type { OrderDesk } from './useOrderDesk';
import { useRadiologyRights } from './useRadiologyRights';

/** What must be known, and done, before the patient is scanned. */
export function SafetyCard({ desk }: { desk: OrderDesk }) {
  const may = useRadiologyRights();
  const { needsContrast, isPregnant, allergies, safety, safetyFlags, prep } = desk.order;
  const tone = needsContrast || isPregnant || safetyFlags.length ? 'warning' : undefined;
  const completed = prep.filter(({ status }) => status === 'completed').length;
  return (
    <Card gap="sm" tone={tone}>
      <Row between wrap>
        <Text variant="bodyMedium" strong tone={tone} role="heading" aria-level={2}>
          Pre-Scan Clinical Safety & Prep
        </Text>
        <SmallButtons
          variant="outline"
          buttons={[may('examine') && { label: 'Prep Checklist', onPress: () => desk.open('prep') }]}
        />
      </Row>
      {needsContrast && <Text variant="label">• Contrast required</Text>}
      {!!allergies && <Text variant="label">{`• Allergies: ${allergies}`}</Text>}
      {isPregnant && (
        <Text variant="label" tone="warning">
          • Patient is pregnant — verify protocol
        </Text>
      )}
      {safetyFlags.map((flag) => (
        <Text key={flag} variant="label" tone="warning">{`• ${flag}`}</Text>
      ))}
      {(safety ?? [`${completed}/${prep.length} prep items completed`]).map((line) => (
        <Caption key={line} text={line} />
      ))}
      <PrepSheet desk={desk} />
    </Card>
  );
}
