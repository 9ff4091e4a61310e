import { useEffect, useEffectEvent } from 'react';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { hasStatus } from '@/core/api/errors';
import { useLoad } from '@/core/data/useLoad';
import { plural } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Divider } from '@/ui/Divider';
import { Field } from '@/ui/fields/Field';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';

import { distinctTextsOf } from '../distinctTextsOf';
import { type DoctorReadyPacket, readPacket } from './packet';

interface DoctorReadyPacketCardProps {
  consultationId: string;
  /** Tells one reading of the consultation from the next: the packet is read after each. */
  arrival?: number;
  /** Without what the brief below it says too. */
  compact?: boolean;
  missingDomains?: string[];
  historyGaps?: { label?: string; domain?: string }[];
}

export function DoctorReadyPacketCard(props: DoctorReadyPacketCardProps) {
  const { consultationId: id, compact = false, missingDomains = [], historyGaps = [] } = props;
  const read = useLoad(id, async () => readPacket(await consultationsApi.getPacket(id)), { on: 'reload' });
  const { data: packet, loading, error, stale, updatedAt, isRevalidating, reload, update } = read;
  const readAgain = useEffectEvent(reload);
  useEffect(() => void readAgain(), [id, props.arrival]);
  const { run, busy } = useAction();

  // Where there is none, each further look for one would push the page down and up again.
  if (loading && !error) {
    return (
      <Card>
        <Text muted>Loading packet…</Text>
      </Card>
    );
  }
  const unread = error && !hasStatus(error, 404) && (
    <Notice
      tone="warning"
      text={`The doctor-ready packet could not be ${packet ? 'refreshed' : 'loaded'}.`}
      note="It may hold critical alerts."
      button={{ label: 'Try again', onPress: reload, loading: loading || isRevalidating }}
    >
      <StaleBadge lastUpdatedAt={updatedAt} stale={stale} />
    </Notice>
  );
  if (!packet) return unread || null;

  const recompute = () =>
    run('recompute', () => consultationsApi.recomputePacket(id), {
      ok: 'Packet recomputed',
      fail: 'Recompute failed',
      then: (answer) => update(() => readPacket(answer)),
    });
  const gaps = distinctTextsOf([...historyGaps.map(({ label, domain }) => label || domain), ...missingDomains]);
  return (
    <Card gap="md">
      <CardHead title="📋 Doctor-Ready Packet">
        <Row gap="xs">
          {packet.isStale && <StatusBadge label="STALE" tone="warning" />}
          <StatusBadge
            label={packet.isReady ? 'READY' : `${packet.blocking.length} BLOCKING`}
            tone={packet.isReady ? 'success' : 'danger'}
          />
        </Row>
      </CardHead>
      {unread}
      <Sections packet={packet} compact={compact} />
      <Obstacles {...packet} gaps={gaps} />
      <Stack gap="none">
        <Divider />
        <Row>
          <Caption grow text={`Rev ${packet.revision} · Source rev ${packet.sourceRevision}`} />
          <Button
            label={busy() ? 'Computing…' : '↻ Recompute'}
            variant="ghost"
            size="sm"
            fullWidth={false}
            disabled={busy()}
            onPress={recompute}
          />
        </Row>
      </Stack>
    </Card>
  );
}

function Sections({ packet, compact }: { packet: DoctorReadyPacket; compact: boolean }) {
  const { patient, consent, concern, history, observations } = packet;
  return (
    <>
      {!compact && !!patient && <Field label="Patient" value={patient} />}
      {!!consent && (
        <Row>
          <Remark text="Consent:" tone="neutral" />
          <Remark text={consent.toUpperCase()} tone={consent === 'granted' ? 'success' : 'danger'} />
        </Row>
      )}
      {!compact && concern && (
        <Field
          label="Chief Concern"
          value={
            <>
              <Text>{concern.complaint}</Text>
              <Row wrap>
                <Remark text={`Intake: ${concern.isComplete ? 'Completed' : 'Incomplete'}`} tone="neutral" />
                <StatusBadge {...provenanceOf(concern.provenance)} dot={false} />
              </Row>
            </>
          }
        />
      )}
      {!compact && history && (
        <Field
          label="Allergies & Medications"
          value={
            <>
              <Text>{`Allergies: ${history.allergies}`}</Text>
              <Text>{`Medications: ${history.medications}`}</Text>
            </>
          }
        />
      )}
      {observations && (
        <Field
          label="Observations"
          value={
            <>
              <Text>{observations.state}</Text>
              {!!observations.reason && <Remark text={observations.reason} tone="neutral" />}
            </>
          }
        />
      )}
    </>
  );
}

const provenanceOf = (provenance: string): { label: string; tone: Tone } =>
  provenance === 'ai'
    ? { label: '⚠️ AI-ONLY', tone: 'warning' }
    : { label: provenance.toUpperCase(), tone: provenance === 'mixed' ? 'info' : 'success' };

const Obstacles = ({ alerts, blocking, nonBlocking, gaps }: DoctorReadyPacket & { gaps: string[] }) => (
  <>
    {alerts.count > 0 && (
      <Remark
        text={`🚨 ${plural(alerts.count, 'unresolved alert')}${alerts.hasCritical ? ' (CRITICAL)' : ''}`}
        tone={alerts.hasCritical ? 'danger' : 'warning'}
      />
    )}
    {blocking.length > 0 && (
      <Field
        label="Blocking reasons"
        value={blocking.map((reason, place) => (
          <Remark key={place} text={`🚫 ${reason}`} tone="danger" />
        ))}
      />
    )}
    {nonBlocking.length + gaps.length > 0 && (
      <Field
        label="Non-blocking history gaps"
        value={
          <>
            {nonBlocking.map((reason, place) => (
              <Remark key={place} text={`⚠️ ${reason}`} tone="warning" />
            ))}
            {gaps.length > 0 && <Remark text={`Unassessed domains: ${gaps.join(', ')}`} tone="neutral" />}
          </>
        }
      />
    )}
  </>
);

const Remark = ({ text, tone }: { text: string; tone: Tone }) => (
  <Text variant="label" tone={tone}>
    {text}
  </Text>
);
