import { Column, Columns } from '@/ui/Columns';

import { ChartSection } from '../admission/ChartSection';
import type { Chart } from '../admission/useChart';
import { NO_VITALS, ReadingCard } from './ReadingCard';
import { RecordVitals } from './RecordVitals';
import { ScoreCard } from './ScoreCard';
import type { NewerVitals } from './useNewerVitals';
import { VitalsTrendsCard } from './VitalsTrendsCard';

export function VitalsTab({ chart, newer }: { chart: Chart; newer: NewerVitals }) {
  const { isWritable, vitals } = chart;
  return (
    <Columns>
      <Column>
        <RecordVitals chart={chart} isAllowed={isWritable} onSaved={newer.expect} />
        <ScoreCard vitals={vitals} isOutdated={newer.areOnTheirWay} />
        <VitalsTrendsCard readings={vitals} />
      </Column>
      <Column>
        <ChartSection chart={chart} of="vitals" empty={NO_VITALS}>
          {vitals.map((reading, place) => (
            <ReadingCard key={place} reading={reading} news2={reading.news2} />
          ))}
        </ChartSection>
      </Column>
    </Columns>
  );
}
