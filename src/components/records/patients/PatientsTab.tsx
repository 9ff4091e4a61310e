import { openPatientChart } from '@/components/queue/links';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useAuthStore } from '@/core/session/authStore';
import type { ListStateOptions } from '@/ui/lists/ListState';
import { PairedList } from '@/ui/lists/PairedList';
import { Stack } from '@/ui/Stack';

import { PendingRefillsCard } from '../cards/PendingRefillsCard';
import { RecordCard } from '../cards/RecordLines';
import { useDashboard } from '../useDashboard';
import { loadPanel, type PanelRow } from './panel';

/** Everybody whom the doctor has seen, under the refill requests that wait. */
export function PatientsTab() {
  const isDoctor = useAuthStore(({ user }) => user?.role === 'doctor');
  const { read, refillCard, sheets } = useDashboard(loadPanel, {
    limit: 50,
    fail: 'Could not load patients',
    enabled: isDoctor,
  });
  const { panel = [], refills = [] } = (!read.loading && !read.error && read.data) || {};
  const state: ListStateOptions = {
    of: read,
    skeletons: 3,
    whenStale: 'replace',
    idle: !isDoctor && noPatients('Patient lists for this role open on the web console when available.'),
    empty: noPatients('Patients appear after consultations or assignments.'),
  };
  return (
    <>
      <PairedList
        title="Patients"
        subtitle="Your care panel"
        headerRight={<HeaderActions />}
        data={panel}
        // Whoever has requests to answer is not without patients.
        state={refills.length && !panel.length ? undefined : state}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <PanelCard row={item} />}
        ListHeaderComponent={
          <Stack bottom={refills.length ? 'md' : 'none'}>
            <PendingRefillsCard requests={refills} {...refillCard} />
          </Stack>
        }
      />
      {sheets}
    </>
  );
}

const noPatients = (description: string) => ({ title: 'No patients yet', description });

const PanelCard = ({ row: { id, patientName, consultationId, visit } }: { row: PanelRow }) => (
  <RecordCard
    line={{ title: patientName, subtitle: visit }}
    onPress={() => openPatientChart(id, consultationId, patientName)}
  />
);
