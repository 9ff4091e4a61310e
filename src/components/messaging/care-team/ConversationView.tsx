import { useEffect, useEffectEvent, useState } from 'react';
import { useStore } from 'zustand';

import { staffCareTeamApi } from '@/core/api/endpoints/careTeam';
import { fieldsOf } from '@/core/base/readers';
import { useNetworkState } from '@/core/data/useNetworkState';
import { timeOf } from '@/core/rules/answers';
import { useAuthStore } from '@/core/session/authStore';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Notice } from '@/ui/Notice';
import { OfflineBanner } from '@/ui/OfflineBanner';
import { Row } from '@/ui/Row';
import { useBackButton } from '@/ui/screens/useBackButton';
import { useAction } from '@/ui/sending/useAction';
import { StaleBadge } from '@/ui/StaleBadge';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Composer, composerDraft, Thread, ThreadScreen } from '@/ui/Thread';
import { useNow } from '@/ui/useNow';

import { canAssignCareTeamThread } from './assignment';
import { AssignSheet } from './AssignSheet';
import { assigneeOf, badgeOf, type CareTeamThread, timelineOf } from './careTeamThread';
import type { AssignableStaff } from './useAssignableStaff';

interface ConversationViewProps {
  thread: CareTeamThread;
  /** When it was read, if that is too long ago. */
  readAt: number | null;
  staff: AssignableStaff;
  onChanged: () => Promise<void>;
  /** Shows a reply that was sent at once: the inbox may not be readable just now. */
  onReplied: (text: string) => void;
  onBack: () => void;
}

/** One patient's thread, in place of the inbox. */
export function ConversationView({ thread, readAt, staff, onChanged, onReplied, onBack }: ConversationViewProps) {
  const { id, patientName, subject, status, assignedToName } = thread;
  const role = useAuthStore(({ user }) => user?.role);
  const { online } = useNetworkState();
  const { run, busy } = useAction();
  const [markedAt, setMarkedAt] = useState<number>();
  const [isAssigning, setAssigning] = useState(false);
  const now = useNow(60_000);
  const composer = `care team ${id}`;
  const unsent = useStore(composerDraft(composer)).trim();
  useBackButton(onBack);

  const markRead = useEffectEvent(() => {
    if (!online) return;
    void run('read', () => staffCareTeamApi.markRead(id), {
      fail: 'Could not save that this message was read.',
      then: (answer) => setMarkedAt(timeOf(fieldsOf(answer).readAt)),
    });
  });
  useEffect(() => markRead(), []);

  const assign = (staffUserId: string) =>
    run('assign', () => staffCareTeamApi.assign(id, staffUserId), {
      ok: 'Message assigned',
      fail: 'Could not assign',
      buzz: 'success',
      refresh: onChanged,
      then: onBack,
      otherwise: () => setAssigning(false),
    });

  return (
    <ThreadScreen title={patientName} headerLeft={<BackNav onPress={onBack} />}>
      <OfflineBanner
        offline={!online}
        message="You're offline. This thread remains visible, but replying and assignment require a connection."
      />
      <Text variant="heading" numberOfLines={2}>
        {subject}
      </Text>
      <Row>
        <StatusBadge {...badgeOf(thread)} dot={false} />
        <Caption grow text={assigneeOf(thread)} />
      </Row>
      {readAt !== null && <StaleBadge lastUpdatedAt={readAt} stale />}
      <Thread messages={timelineOf(thread, markedAt, now)}>
        {canAssignCareTeamThread(role) && (
          <Button
            label={assignedToName ? `Reassign (${assignedToName})` : 'Assign to staff'}
            variant="outline"
            size="sm"
            disabled={!online}
            onPress={() => setAssigning(true)}
          />
        )}
        {status === 'closed' ? (
          <Notice
            tone="neutral"
            text="This conversation is closed."
            note={unsent && `Your reply has not been sent: ${unsent}`}
          />
        ) : (
          <Composer
            placeholder="Type your reply…"
            verb="Reply"
            disabled={!online}
            subject={composer}
            onSend={async (text) => {
              await staffCareTeamApi.reply(id, text);
              onReplied(text);
            }}
            fail="Could not send reply"
            buzz="success"
            refresh={onChanged}
          />
        )}
      </Thread>
      {isAssigning && (
        <AssignSheet
          staff={staff}
          role={role}
          disabled={busy('assign') || !online}
          isSending={busy('assign')}
          onAssign={assign}
          onClose={() => setAssigning(false)}
        />
      )}
    </ThreadScreen>
  );
}
