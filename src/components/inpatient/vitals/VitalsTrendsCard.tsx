/*
 * Draws the trend card for a set of readings, and nothing at all while there are fewer than two.
 */
import { VitalTrends } from '@/components/shared/VitalTrends';
import { Card } from '@/ui/Card';

import type { Reading } from './reading';

export const VitalsTrendsCard = ({ readings }: { readings: readonly Reading[] }) =>
  readings.length > 1 && (
    <Card title="Trends" gap="md">
      <VitalTrends vitals={readings.map(({ signs }) => signs)} />
    </Card>
  );
