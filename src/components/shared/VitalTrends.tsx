import { VITAL_NAMES, VITAL_SIGNS } from '@/core/rules/clinical/vitalSigns';
import { vitalSeries, type Vitals } from '@/core/rules/clinical/vitals';
import { Caption } from '@/ui/Caption';
import { SimpleLineChart } from '@/ui/charts/SimpleLineChart';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { useTheme } from '@/ui/theme';

/** Where the signs are heading, whichever way round the list comes. One point is no trend, and gets no chart. */
export function VitalTrends({ vitals }: { vitals: readonly Vitals[] }) {
  const { color } = useTheme();
  const trends = VITAL_NAMES.flatMap((name) => {
    const { trend } = VITAL_SIGNS[name];
    const values = vitalSeries(vitals, name);
    return trend && values.length > 1 ? { ...trend, values } : [];
  });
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
