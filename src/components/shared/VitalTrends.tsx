import { vitalSeries, type Vitals } from '@/core/rules/clinical/vitals';
import { Caption } from '@/ui/Caption';
import { Row } from '@/ui/Row';
import { SimpleLineChart } from '@/ui/SimpleLineChart';
import { Stack } from '@/ui/Stack';
import { useTheme } from '@/ui/theme';

const SERIES = [
  { sign: 'systolic', title: 'Blood pressure (systolic)', colour: 'danger' },
  { sign: 'hr', title: 'Heart rate', colour: 'warning' },
  { sign: 'temp', title: 'Temperature', colour: 'secondary' },
  { sign: 'spo2', title: 'Oxygen saturation', colour: 'success' },
] as const;

/** Where four signs are heading, whichever way round the list comes. One point is no trend, and gets no chart. */
export function VitalTrends({ vitals }: { vitals: readonly Vitals[] }) {
  const { color } = useTheme();
  const trends = SERIES.map((series) => ({ ...series, values: vitalSeries(vitals, series.sign) })).filter(
    ({ values }) => values.length > 1,
  );
  if (!trends.length) return null;
  return (
    <Row equal={300} gap="base">
      {trends.map(({ title, colour, values }) => (
        <Stack key={title} gap="xs">
          <Caption text={title} />
          <SimpleLineChart
            data={values.map((value) => ({ value }))}
            height={120}
            color={color[colour]}
            showDots={false}
          />
        </Stack>
      ))}
    </Row>
  );
}
