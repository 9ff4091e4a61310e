import { type ReactNode, useState } from 'react';

import type { Loose } from '@/core/base/readers';
import type { ReadResult } from '@/core/data/useReading';
import { Freshness } from '@/ui/Freshness';
import { Kept } from '@/ui/Kept';
import { Notice } from '@/ui/Notice';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { TimestampedAddendaCard } from '@/ui/TimestampedAddendaCard';

import { ChartPlaceholder } from '../ChartPlaceholder';
import { PatientScreen } from '../PatientScreen';
import { failureOf } from './usePlan';

interface PlanFrameProps {
  of: ReadResult<unknown>;
  /** Whoever pulls the screen down wants all of it anew. */
  reload?: () => Promise<unknown>;
  plan?: { name: string; addendums: Loose[]; tasks: unknown[]; notes?: unknown[] };
  /** Whose plan it is, for what was typed and not yet saved. */
  subject: string;
  addAddendum: (content: string) => Promise<unknown>;
  /** Below the addenda. */
  notes?: ReactNode;
  /** The tasks. */
  children: ReactNode;
}

/** What the care plans of an admission and of a resident have in common. */
export function PlanFrame({ of, reload, plan, subject, addAddendum, notes, children }: PlanFrameProps) {
  const [tab, setTab] = useState<'plans' | 'notes'>('plans');
  const { refresh } = of;
  const message = failureOf(of);
  return (
    <PatientScreen
      name={plan?.name ?? 'Patient'}
      subtitle="Care Plan"
      refreshing={of.isRefreshing}
      onRefresh={reload ?? refresh}
    >
      {!plan && <ChartPlaceholder failure={message} onRetry={refresh} />}
      {plan && (
        <>
          <SegmentedTabs
            options={[
              { value: 'plans', label: 'Care Plans', badge: plan.tasks.length },
              { value: 'notes', label: 'Notes', badge: (plan.notes?.length ?? 0) + plan.addendums.length },
            ]}
            value={tab}
            onChange={setTab}
          />
          {message ? (
            <Notice
              tone="danger"
              text={`${message} Showing retained data; task authoring is disabled until refresh succeeds.`}
              button={{ label: 'Retry', onPress: refresh }}
            />
          ) : (
            <Freshness of={of} offline="You're offline — showing this plan as last read" />
          )}
          <Kept shown={tab === 'plans'}>{children}</Kept>
          <Kept shown={tab === 'notes'}>
            <TimestampedAddendaCard
              title="Timestamped Care Plan Addenda"
              addendums={plan.addendums}
              subject={subject}
              onSubmit={addAddendum}
              refresh={refresh}
            />
            {notes}
          </Kept>
        </>
      )}
    </PatientScreen>
  );
}
