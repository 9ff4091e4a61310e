import { useEffect } from 'react';
import { useStore } from 'zustand';

import { messagingApi } from '@/core/api/endpoints/messaging';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { composerDraft } from '@/ui/Thread';

import { composerOf, type StaffMessage } from './conversation';

interface WaitingMessageProps {
  id: string;
  messages: StaffMessage[];
  refresh: () => unknown;
}

/** A request's first message that has not arrived: the administrators would decide without it. */
export function WaitingMessage({ id, messages, refresh }: WaitingMessageProps) {
  const draft = composerDraft(composerOf(id));
  const message = useStore(draft).trim();
  const { run, busy } = useAction();
  // Its answer may have been lost, and not the message.
  const hasArrived = messages.some(({ isOwn, content }) => isOwn && content === message);
  useEffect(() => {
    if (hasArrived) draft.setState('');
  }, [hasArrived, draft]);
  if (!message || hasArrived) return null;

  const deliver = async () => {
    await messagingApi.sendMessage(id, message);
    draft.setState('');
  };
  const send = () => run('send', deliver, { on: message, ok: 'Message sent', fail: 'Failed to send message', refresh });
  return (
    <Notice
      tone="warning"
      text="Your first message has not arrived. Those who decide on this request can't read it yet."
      note={message}
      button={{ label: 'Send again', loading: busy(), onPress: send }}
    />
  );
}
