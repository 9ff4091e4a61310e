import { plural } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';

export const RadiologyResultsReadyBanner = ({ count, onReview }: { count: number; onReview: () => void }) =>
  count > 0 && (
    <Card tone="primary" tinted elevation="none" padding={12} onPress={onReview}>
      <Row between>
        <Text variant="label" tone="primary" grow>{`🩻 ${plural(count, 'Radiology Result')} Ready`}</Text>
        <Text variant="label" tone="primary">
          Review ›
        </Text>
      </Row>
    </Card>
  );
