import { escalationApi } from '@/core/api/endpoints/escalations';
import { usePoll } from '@/core/data/usePoll';
import { timeAgo } from '@/core/rules/time';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Remarks } from '@/ui/Remarks';
import { useAction } from '@/ui/sending/useAction';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { Tiles } from '@/ui/Tiles';
import { useNow } from '@/ui/useNow';

import { EscalationList } from './EscalationList';
import { loadEscalations, type EscalationInstance } from './escalations';

const NO_FACILITY = 'Escalations are scoped to a facility. Ask an administrator to assign yours.';

const lacksId = ({ instanceId }: EscalationInstance) =>
  !instanceId && 'This escalation has no identifier the server can act on.';

/** A facility's own open escalations, to be acknowledged and resolved. */
export function FacilityEscalationWorklist({ facilityId }: { facilityId: string }) {
  const open = usePoll(() => loadEscalations(facilityId), { interval: 20_000, enabled: !!facilityId });
  const { row: resolving, open: openToResolve, close } = useOpenRow(open.data, 'This escalation is not open any more.');
  const { run, busy } = useAction();
  const { refresh } = open;
  const unacknowledged = open.data?.filter(({ acknowledgedAt }) => !acknowledgedAt).length;
  const critical = open.data?.filter(({ tone }) => tone === 'danger').length;

  const acknowledge = (escalation: EscalationInstance) =>
    run(escalation.id, () => escalationApi.acknowledge(facilityId, escalation.instanceId), {
      check: () => lacksId(escalation),
      ok: 'Acknowledged',
      fail: 'Could not acknowledge this escalation.',
      about: escalation.title,
      refresh,
    });

  return (
    <>
      <EscalationList
        of={open}
        liveLabel="open ladder"
        stats={{ Open: unacknowledged, Critical: critical }}
        lead={
          <Tiles
            tiles={[
              { label: 'Unacknowledged', value: unacknowledged, alarm: 'warning' },
              { label: 'Critical', value: critical, alarm: 'danger' },
            ]}
          />
        }
        state={{
          noFacility: !facilityId && NO_FACILITY,
          whenRefused: open.data?.length ? 'banner' : 'replace',
          empty: {
            emoji: '🔔',
            title: 'Nothing outstanding',
            description: 'Escalations that need an acknowledgement will appear here.',
          },
        }}
        renderItem={({ item }) => (
          <EscalationCard
            escalation={item}
            isBusy={busy(item.id)}
            onAcknowledge={acknowledge}
            onResolve={openToResolve}
          />
        )}
      />
      {resolving && (
        <FormSheet
          key={resolving.id}
          visible
          thing={`escalation ${resolving.id}`}
          title="Resolve escalation"
          about={resolving.title}
          intro="Say what was done. This is recorded with your name."
          fields={[{ name: 'reason', label: 'Resolution', multiline: true }]}
          check={({ reason }) => (reason.trim() ? lacksId(resolving) : 'Say how this escalation was resolved.')}
          submit="Resolve"
          send={({ reason }) => escalationApi.resolve(facilityId, resolving.instanceId, { reason: reason.trim() })}
          ok="Resolved"
          fail="Could not resolve this escalation."
          refresh={refresh}
          onClose={close}
        />
      )}
    </>
  );
}

interface EscalationCardProps {
  escalation: EscalationInstance;
  isBusy: boolean;
  onAcknowledge: (escalation: EscalationInstance) => void;
  onResolve: (id: string) => void;
}

function EscalationCard({ escalation, isBusy, onAcknowledge, onResolve }: EscalationCardProps) {
  const { title, ladder, status, tone, tier, raisedAt, acknowledgedAt } = escalation;
  const now = useNow(60_000);
  return (
    <Card gap="sm">
      <CardHead title={title} caption={ladder}>
        <StatusBadge status={status} tone={tone} />
      </CardHead>
      <Remarks
        of={[
          tier && { text: `Tier ${tier}`, tone: 'warning' },
          raisedAt && `Raised ${timeAgo(raisedAt, now)}`,
          acknowledgedAt && `Acknowledged ${timeAgo(acknowledgedAt, now)}`,
        ]}
      />
      <SmallButtons
        buttons={[
          !acknowledgedAt && { label: 'Acknowledge', loading: isBusy, onPress: () => onAcknowledge(escalation) },
          { label: 'Resolve', variant: 'outline', loading: isBusy, onPress: () => onResolve(escalation.id) },
        ]}
      />
    </Card>
  );
}
