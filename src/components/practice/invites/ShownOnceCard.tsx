import { useState } from 'react';

import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Divider } from '@/ui/Divider';
import { haptic } from '@/ui/haptic';
import { QrCode } from '@/ui/QrCode';
import { Text } from '@/ui/Text';

import type { CreatedInvite } from './NewInviteCard';
import { inviteMessage, shareAnywhere, shareViaWhatsApp } from './shareInvite';

interface ShownOnceCardProps {
  created: CreatedInvite;
  practiceName?: string;
  onDone: () => void;
}

export function ShownOnceCard({ created: { url, invite, isForScanning }, practiceName, onDone }: ShownOnceCardProps) {
  const [showsCode, setShowsCode] = useState(isForScanning);
  const message = inviteMessage(url, practiceName);
  return (
    <Card tone="primary" gap="sm">
      <Caption text="SHOWN ONCE" tone="primary" />
      <Text variant="heading" role="heading" aria-live="polite">
        Share this link now
      </Text>
      <Caption text="Quenmara does not keep a readable copy of this link. Once you leave this screen you cannot get it back — create a new invite instead." />
      <Text variant="bodyMedium" selectable>
        {url}
      </Text>
      <Caption text="Long-press the link to copy it." />
      <Button label="Send on WhatsApp" onPress={() => void shareViaWhatsApp(message)} />
      <Button label="Share another way" variant="outline" onPress={() => void shareAnywhere(message)} />
      <Button
        label={showsCode ? 'Hide QR code' : 'Show QR code'}
        variant="outline"
        onPress={() => {
          haptic.select();
          setShowsCode(!showsCode);
        }}
      />
      {showsCode && <QrCode value={url} label="QR code of the invite link" />}
      <Caption text={showsCode && 'Let the patient scan this with their phone camera.'} center />
      <Divider />
      <Caption text={dots(`Uses: ${invite.uses}`, invite.expiry && `Expires ${invite.expiry}`)} />
      <Button label="Done" variant="ghost" onPress={onDone} />
    </Card>
  );
}
