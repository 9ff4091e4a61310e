import { useState } from 'react';

import { intakeApi } from '@/core/api/endpoints/intake';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { useAction } from '@/ui/sending/useAction';

import { BigCode } from '../handoff/BigCode';
import { NO_HANDOFF, readHandoffToken, type PhoneHandoffToken } from '../handoff/phoneHandoff';

interface WalkInHandoffCardProps {
  sessionId: string;
  /** The screen's way of telling a failed write. */
  wordOr: (fallback: string) => (failure: unknown) => string;
  /** Sends the patient to the doctor first: at the terminal they only wait. */
  onOpenTerminal: () => void;
  isOpening: boolean;
}

export function WalkInHandoffCard({ sessionId, wordOr, onOpenTerminal, isOpening }: WalkInHandoffCardProps) {
  const [token, setToken] = useState<PhoneHandoffToken>();
  const { run, busy } = useAction();

  const generatePhoneHandoff = () =>
    void run('handoff', async () => readHandoffToken(await intakeApi.createHandoffToken(sessionId)), {
      ok: ({ handoffCode }) => `Phone handoff code: ${handoffCode}`,
      word: wordOr(NO_HANDOFF),
      then: setToken,
    });

  return (
    <Card title="Care Station & Phone Handoff" gap="md">
      <Caption text="Let the patient continue intake/chat on their own phone via a 6-character code, or open the Care Station consultation terminal on this device." />
      <Button
        label="📱 Generate Phone Handoff Code"
        variant="outline"
        loading={busy()}
        onPress={generatePhoneHandoff}
      />
      <Button
        label="🖥️ Open in Care Station Terminal"
        variant="secondary"
        loading={isOpening}
        onPress={onOpenTerminal}
      />
      {token && (
        <Card tone="primary" elevation="none" gap="xs">
          <Caption text="Patient Phone Handoff Code" center />
          <BigCode code={token.handoffCode} />
          <Caption text={token.handoffUrl} center numberOfLines={1} />
        </Card>
      )}
    </Card>
  );
}
