/*
 * Turns the route's parameters and the signed-in user into the scope of one admission, then draws
 * that chart. AdmissionChart settles which hospital applies and builds the key; without a key it
 * shows an error instead. OpenChart loads through useChart and chooses between the placeholder and
 * the tabs. ChartTabs holds what several tabs share: the chosen tab, the brief, the note composer
 * and the newer vitals, so a brief adopted in one tab lands in the notes of another.
 */
import { useDeferredValue, useState } from 'react';

import { openPatientChart } from '@/components/queue/links';
import { hasStatus } from '@/core/api/errors';
import { text } from '@/core/base/readers';
import { canManageAttentionFlags } from '@/core/rules/ward/attentionFlags';
import { isCentralSiteId } from '@/core/rules/central/centralHub';
import { inpatientAdmissionScopeKey } from '@/core/rules/ward/inpatientAdmission';
import { canAuthorInpatientOrders } from '@/core/rules/ward/inpatientOrders';
import { dots } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { useFacilityId } from '@/core/session/useFacilityId';
import { ErrorView } from '@/ui/lists/ErrorView';
import { Freshness } from '@/ui/Freshness';
import { Kept } from '@/ui/Kept';
import { PillTabs } from '@/ui/PillTabs';
import { SegmentedTabs, type SegmentOption } from '@/ui/SegmentedTabs';
import { toast } from '@/ui/toast';
import { useRouteParams } from '@/ui/screens/useRouteParams';

import { AlertStrip } from '../AlertStrip';
import { ChartPlaceholder } from '../ChartPlaceholder';
import { FlagsTab } from '../flags/FlagsTab';
import { MarTab } from '../medication/MarTab';
import { NotesTab } from '../notes/NotesTab';
import { useComposer } from '../notes/useComposer';
import { OrdersTab } from '../orders/OrdersTab';
import { PatientScreen } from '../PatientScreen';
import { RecordVitals } from '../vitals/RecordVitals';
import { useNewerVitals } from '../vitals/useNewerVitals';
import { VitalsTab } from '../vitals/VitalsTab';
import { useWardRoundBrief, type WardRoundBrief } from './brief';
import { SummaryTab } from './SummaryTab';
import { type Chart, type ChartScope, useChart } from './useChart';

type Tab = 'summary' | 'vitals' | 'mar' | 'notes' | 'orders' | 'flags';

/** The ward's working record of one admission. */
export function AdmissionChart() {
  const params = useRouteParams();
  const user = useAuthStore((session) => session.user);
  const facilityId = useFacilityId();
  // A user without a facility counts as central too. For central users the hospital in the route
  // wins and their own facility is the fallback; for everybody else the route's hospital is
  // ignored.
  const isCentral = !facilityId || isCentralSiteId(facilityId);
  // No link leads a hospital's own staff into another hospital.
  const hospitalId = (isCentral && text(params.hospitalId, params.facilityId)) || facilityId;
  const admissionId = text(params.id) ?? '';
  const knownAs = text(params.name);
  // The key serves twice: as the React key, so another user, hospital or admission mounts a fresh
  // OpenChart with no tab, brief or draft carried over, and as the key under which useChart loads
  // and polls.
  const key = inpatientAdmissionScopeKey(userIdOf(user), hospitalId, admissionId);

  if (key)
    return <OpenChart key={key} scope={{ key, hospitalId, admissionId, role: user?.role, isCentral, knownAs }} />;
  return (
    <PatientScreen name={knownAs ?? 'Patient'}>
      <ErrorView message={whatIsMissing(userIdOf(user), hospitalId)} />
    </PatientScreen>
  );
}

/**
 * The checks run from the outermost need inwards, so the first gap is the one named: the user,
 * then the hospital, and what remains is the admission.
 */
function whatIsMissing(userId: string | undefined, hospitalId: string): string {
  if (!userId) return 'A signed-in user is required.';
  return hospitalId ? 'An admission is required.' : 'No facility is linked to your account.';
}

function OpenChart({ scope }: { scope: ChartScope }) {
  // Answers that come close together are drawn together.
  const chart = useDeferredValue(useChart(scope));
  const { admission, patientName, isLoading, blocker, reload } = chart;
  const patientId = admission?.patientId;
  // A blocker exists just while no admission is held, so a failed refresh over an admission still
  // held leaves the tabs in view. An answer that is no record gives neither a blocker nor an
  // admission: the tabs then show with the status "unavailable".
  const isShown = !isLoading && !blocker;
  // Needs a name from the route, no admission held, and a stay request that failed with status 0.
  // A refusal with a status such as 403 does not count.
  const isOutOfReach = !!scope.knownAs && !admission && hasStatus(chart.reads.stay.error, 0);
  return (
    <PatientScreen
      name={patientName}
      subtitle={dots(admission?.wardId, admission?.bedId)}
      link={
        !!patientId && {
          label: 'Patient Chart',
          onPress: () => openPatientChart(patientId, undefined, patientName),
        }
      }
    >
      {!isShown && <ChartPlaceholder failure={!isLoading && blocker} onRetry={reload} />}
      {/* Wards have dead spots: the vitals of a patient from the roster needn't wait for the chart. */}
      <RecordVitals chart={chart} isOffered={isOutOfReach} isAllowed={!admission || chart.isWritable} />
      <Kept shown={isShown}>
        <ChartTabs chart={chart} />
      </Kept>
    </PatientScreen>
  );
}

/**
 * The hooks sit here, above the tabs, because their results cross between them: Summary and Notes
 * share the brief, Vitals and Notes share the newer vitals.
 */
function ChartTabs({ chart }: { chart: Chart }) {
  const [chosen, setTab] = useState<Tab>('summary');
  const briefing = useWardRoundBrief(chart);
  const composer = useComposer(chart);
  const newer = useNewerVitals(chart);

  const tabs = tabsOf(chart);
  // If the chosen tab is no longer offered, for instance after the role changes, Summary takes its
  // place. That works because tabsOf offers Summary to every role.
  const tab = tabs.some(({ value }) => value === chosen) ? chosen : 'summary';
  // Four tabs are fixed, so either of the two that depend on the role brings the count to five and
  // switches to the pills.
  const TabBar = tabs.length >= 5 ? PillTabs : SegmentedTabs;
  const { status = 'unavailable', codeStatus, allergies } = chart.admission ?? {};

  // Adopting fills the composer first and then opens Notes, so the user arrives at the text just
  // copied. Both the Summary and the Notes tab call this.
  const adoptAiBrief = (brief: WardRoundBrief) => {
    composer.adopt(brief);
    setTab('notes');
    toast.success('AI Ward Round Brief copied to rounding template');
  };
  return (
    <>
      <TabBar options={tabs} value={tab} onChange={setTab} />
      <Freshness of={chart.reads.stay} offline="You're offline — showing this chart as last read" />
      <AlertStrip status={status} codeStatus={codeStatus} allergies={allergies} />
      <Kept shown={tab === 'summary'}>
        <SummaryTab chart={chart} briefing={briefing} onAdopt={adoptAiBrief} />
      </Kept>
      <Kept shown={tab === 'vitals'}>
        <VitalsTab chart={chart} newer={newer} />
      </Kept>
      <Kept shown={tab === 'mar'}>
        <MarTab chart={chart} />
      </Kept>
      <Kept shown={tab === 'notes'}>
        <NotesTab
          chart={chart}
          composer={composer}
          areNewerVitalsOnTheirWay={newer.areOnTheirWay}
          brief={briefing.brief}
          onAdopt={adoptAiBrief}
        />
      </Kept>
      <Kept shown={tab === 'orders'}>
        <OrdersTab chart={chart} />
      </Kept>
      <Kept shown={tab === 'flags'}>
        <FlagsTab chart={chart} />
      </Kept>
    </>
  );
}

/**
 * The role checks for Orders and Flags are the same ones useChart uses to decide whether to read
 * those lists. Change them together, or a tab could appear whose list is never loaded.
 */
function tabsOf({ role, vitals, meds, notes, orders, flags }: Chart): SegmentOption<Tab>[] {
  // Stays undefined until the flags are read, so the badge has no number rather than a 0. With
  // three flags of which one is active, the badge is 1.
  const openFlags = flags.data?.filter(({ status }) => status === 'active');
  const tabs: (SegmentOption<Tab> | false)[] = [
    { value: 'summary', label: 'Summary' },
    { value: 'vitals', label: 'Vitals', badge: vitals.length },
    { value: 'mar', label: 'MAR', badge: meds.length },
    { value: 'notes', label: 'Notes', badge: notes.length },
    canAuthorInpatientOrders(role) && { value: 'orders', label: 'Orders', badge: orders.data?.length },
    canManageAttentionFlags(role) && { value: 'flags', label: 'Flags', badge: openFlags?.length },
  ];
  return tabs.filter((tab) => tab !== false);
}
