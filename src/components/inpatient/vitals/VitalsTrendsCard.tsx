import { VitalTrends } from '@/components/shared/VitalTrends';
import { Card } from '@/ui/Card';

import { CardTitle } from '../CardTitle';
import type { Reading } from './reading';

export const VitalsTrendsCard = ({ readings }: { readings: readonly Reading[] }) =>
  readings.length > 1 && (
    <Card gap="md">
      <CardTitle>Trends</CardTitle>
      <VitalTrends vitals={readings.map(({ signs }) => signs)} />
    </Card>
  );
