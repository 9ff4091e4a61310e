import { useState } from 'react';

import { VitalsSheet } from '@/components/patient-identity/vitals/VitalsSheet';
import { careHomeApi } from '@/core/api/endpoints/careHomes';
import { Button } from '@/ui/Button';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';

import { NO_VITALS, ReadingCard } from '../vitals/ReadingCard';
import { VitalsTrendsCard } from '../vitals/VitalsTrendsCard';
import type { ResidentTabProps } from './resident';

export function ResidentVitals({ ids, resident: { vitals }, reload }: ResidentTabProps) {
  const [isRecording, setRecording] = useState(false);
  return (
    <Columns>
      <Column>
        <Button label="Record vitals" onPress={() => setRecording(true)} />
        <VitalsTrendsCard readings={vitals} />
      </Column>
      <Column>
        {!vitals.length && <EmptyState {...NO_VITALS} fill={false} />}
        {vitals.map((reading, place) => (
          <ReadingCard key={place} reading={reading} />
        ))}
      </Column>
      <VitalsSheet
        visible={isRecording}
        onClose={() => setRecording(false)}
        variant="carehome"
        subject={`resident ${ids.residentId}`}
        send={(vitals) => careHomeApi.recordVitals(ids.careHomeId, ids.residentId, vitals)}
        ok="Vitals recorded"
        fail="Could not record vitals"
        refresh={reload}
      />
    </Columns>
  );
}
