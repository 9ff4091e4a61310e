import { useState } from 'react';

import { practiceApi } from '@/core/api/endpoints/practice';
import { fieldsOf, text } from '@/core/base/readers';
import { useNetworkState } from '@/core/data/useNetworkState';
import { onlyDigits } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useDraftFields } from '@/ui/sending/useFields';

import { CHANNELS, readInvite, type PracticeInvite } from './invites';

export interface CreatedInvite {
  url: string;
  invite: PracticeInvite;
  isForScanning: boolean;
}

interface NewInviteCardProps {
  practiceId: string;
  refresh: () => unknown;
  onCreated: (created: CreatedInvite) => void;
}

const FAILED = 'Could not create the invite';
const BLANK = { label: '', maxUses: '', days: '' };

export function NewInviteCard({ practiceId, refresh, onCreated }: NewInviteCardProps) {
  const { online } = useNetworkState();
  // It goes with the screen: a limit that was meant for one patient must not be the next link's.
  const { fields, bind, set, send: sendDraft } = useDraftFields(undefined, BLANK);
  const { label, maxUses, days } = fields;
  // Who hands out one code after another chooses how once.
  const [channel, setChannel] = useState('whatsapp');
  const { run, busy } = useAction({ thing: `invite ${practiceId}` });

  const send = async (): Promise<CreatedInvite> => {
    const answer = await practiceApi.createInvite(practiceId, {
      channelHint: channel,
      label: label.trim() || undefined,
      maxUses: maxUses ? Number(maxUses) : undefined,
      expiresInDays: days ? Number(days) : undefined,
    });
    const url = text(fieldsOf(answer).inviteUrl);
    if (!url) throw new Error(FAILED);
    return { url, invite: readInvite(fieldsOf(answer).invite), isForScanning: channel === 'qr' };
  };
  const create = () =>
    run('create', () => sendDraft(send), {
      offline: 'You are offline. Reconnect to create an invite — nothing has been saved.',
      fail: FAILED,
      buzz: 'success',
      refresh,
      then: onCreated,
    });

  return (
    <Card gap="md">
      <Input label="Label (only you see this)" placeholder="Front desk, Tuesday clinic…" {...bind('label')} />
      <Choices label="How you plan to send it" options={CHANNELS} value={channel} onChange={setChannel} />
      <Row equal>
        <Input
          label="Max uses"
          placeholder="50"
          keyboardType="number-pad"
          value={maxUses}
          onChangeText={(typed) => set('maxUses', onlyDigits(typed))}
        />
        <Input
          label="Valid for (days)"
          placeholder="30"
          keyboardType="number-pad"
          value={days}
          onChangeText={(typed) => set('days', onlyDigits(typed))}
        />
      </Row>
      <Caption text="Leave both blank to use the defaults the server applies." />
      <Button label="Create invite link" loading={busy()} onPress={create} />
      <Caption text={!online && 'You are offline — creating an invite needs a connection.'} tone="warning" />
    </Card>
  );
}
