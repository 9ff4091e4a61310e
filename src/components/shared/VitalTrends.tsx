import { vitalSeries, type Vitals } from '@/core/rules/clinical/vitals';
import { Caption } from '@/ui/Caption';
import { SimpleLineChart } from '@/ui/charts/SimpleLineChart';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { useTheme } from '@/ui/theme';

const SERIES = [
  { sign: 'systolic', title: 'Blood pressure (systolic)', colour: 'danger', leastSpan: 40 },
  { sign: 'hr', title: 'Heart rate', colour: 'warning', leastSpan: 40 },
  { sign: 'temp', title: 'Temperature', colour: 'secondary', leastSpan: 3 },
  { sign: 'spo2', title: 'Oxygen saturation', colour: 'success', leastSpan: 10 },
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
      {trends.map(({ title, colour, leastSpan, values }) => (
        <Stack key={title} gap="xs">
          <Caption text={`${title}: ${values[0]} → ${values.at(-1)}`} />
          <SimpleLineChart
            data={values.map((value) => ({ value }))}
            height={120}
            color={color[colour]}
            showDots={false}
            leastSpan={leastSpan}
          />
        </Stack>
      ))}
    </Row>
  );
}
