import { useCareStationStore } from '@/core/api/careStation';
import { useAuthStore } from '@/core/session/authStore';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { SegmentedTabs, type SegmentOption } from '@/ui/SegmentedTabs';

import { IntakeChat } from '../intake/IntakeChat';
import { StaffObservations } from '../intake/StaffObservations';
import { StructuredHistory } from '../intake/StructuredHistory';
import { MedicineScanner } from '../medicine/MedicineScanner';
import { useIsStationDevice } from '../station/identity';
import { useStation, useStationState } from '../station/station';
import type { IntakeTab } from '../station/stationState';

const CLINICAL_INTAKE_ROLES = [
  'nurse',
  'care_home_nurse',
  'midwife',
  'doctor',
  'clinical_officer',
  'community_health_worker',
];

const TABS: SegmentOption<IntakeTab>[] = [
  { value: 'chat', label: '🤖 Assisted AI Chat' },
  { value: 'structured', label: '📋 Structured Hx' },
  { value: 'scan', label: '🔬 Clinical Scanner' },
];

export function IntakeCard() {
  const { set } = useStation();
  const percent = useStationState(({ progress }) => progress.percent);
  const chosen = useStationState((state) => state.tab);
  const isEmergency = useStationState(({ emergencySessionId }) => emergencySessionId !== null);
  const isOffered = { chat: true, structured: useIsClinician(), scan: !useIsStationDevice() };
  const tab = isOffered[chosen] ? chosen : 'chat';
  return (
    <Card title={`2. Staff-Assisted Hx Intake & Bedside Vitals (${percent}% complete)`} gap="md">
      <SegmentedTabs
        wraps
        options={TABS.filter(({ value }) => isOffered[value])}
        value={tab}
        onChange={(next) => set({ tab: next })}
      />
      {/* Its card opens several screens further up, where nobody who is typing here would see it. */}
      {isEmergency && <Notice tone="danger" text="🚨 Emergency reported. Take it at the top of this screen." />}
      {tab === 'chat' && (
        <>
          <IntakeChat />
          <StaffObservations
            label="Additional Nurse / Staff Observations for Doctor (Optional)"
            placeholder="e.g. Looks febrile, alert, accompanied by caregiver"
          />
        </>
      )}
      {tab === 'structured' && <StructuredHistory />}
      {tab === 'scan' && <MedicineScanner />}
    </Card>
  );
}

/** Of whoever has stepped in, else of whoever is signed in. */
function useIsClinician(): boolean {
  const steppedIn = useCareStationStore(({ stepIn }) => stepIn?.staff.role);
  const signedIn = useAuthStore(({ user }) => user?.role);
  return CLINICAL_INTAKE_ROLES.includes((steppedIn ?? signedIn ?? '').toLowerCase());
}
