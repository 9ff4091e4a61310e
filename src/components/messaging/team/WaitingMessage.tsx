import { useStore } from 'zustand';

import { messagingApi } from '@/core/api/endpoints/messaging';
import { Notice } from '@/ui/Notice';
import { composerDraft } from '@/ui/Thread';
import { useAction } from '@/ui/useAction';

import { composerOf } from './conversation';

interface WaitingMessageProps {
  id: string;
  refresh: () => unknown;
}

/** A request's first message that has not arrived: the administrators would decide without it. */
export function WaitingMessage({ id, refresh }: WaitingMessageProps) {
  const draft = composerDraft(composerOf(id));
  const message = useStore(draft).trim();
  const { run, busy } = useAction();
  if (!message) return null;

  const deliver = async () => {
    await messagingApi.sendMessage(id, message);
    draft.setState('');
  };
  const send = () => run('send', deliver, { on: message, ok: 'Message sent', fail: 'Failed to send message', refresh });
  return (
    <Notice
      tone="warning"
      text="Your first message has not been sent. Those who decide on this request can't read it yet."
      note={message}
      button={{ label: 'Send again', loading: busy(), onPress: send }}
    />
  );
}
