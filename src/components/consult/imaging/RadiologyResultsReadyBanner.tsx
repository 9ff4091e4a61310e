import { dots, plural } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';

import { isCritical, type RadiologyResult } from './radiologyResult';

interface BannerProps {
  results: RadiologyResult[];
  onReview: (result: RadiologyResult) => void;
}

/** Leads to the report that can't wait, if there is one. */
export function RadiologyResultsReadyBanner({ results, onReview }: BannerProps) {
  const urgent = results.find((result) => isCritical(result) && !result.acknowledgedAt);
  const first = urgent ?? results[0];
  const tone = urgent ? 'danger' : 'primary';
  const text = dots(`🩻 ${plural(results.length, 'Radiology Result')} Ready`, urgent && 'Critical');
  return (
    !!first && (
      <Card tone={tone} tinted elevation="none" padding={12} onPress={() => onReview(first)}>
        <Row between>
          <Text variant="label" tone={tone} grow>
            {text}
          </Text>
          <Text variant="label" tone={tone}>
            Review ›
          </Text>
        </Row>
      </Card>
    )
  );
}
