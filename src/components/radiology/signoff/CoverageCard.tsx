import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { SmallButtons, type SmallButton } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';

import { useCoverage, type RadiologySignoffReadiness } from './useCoverage';

interface CoverageCardProps {
  covered: string;
  uncovered: string;
  figures: (coverage: RadiologySignoffReadiness) => string;
  button?: SmallButton | false;
}

/** Whether anybody can sign the centre's reports off, in the words of the screen that shows it. */
export function CoverageCard({ covered, uncovered, figures, button = false }: CoverageCardProps) {
  const coverage = useCoverage();
  if (!coverage) return null;
  const tone = coverage.ready ? 'primary' : 'warning';
  return (
    <Card tone={tone} gap="xs">
      <Row between wrap>
        <Text variant="label" tone={tone}>
          {coverage.ready ? covered : uncovered}
        </Text>
        <SmallButtons variant="outline" buttons={[button]} />
      </Row>
      <Caption text={figures(coverage)} />
    </Card>
  );
}
