import { useStore } from 'zustand';

import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { Draft } from '../workspace/draft';

export function ConsultTranscriptionSection({ draft, onToggle }: { draft: Draft; onToggle: () => void }) {
  const isTranscribing = useStore(draft, (now) => now.isTranscribing);
  const transcript = useStore(draft, (now) => now.transcript);
  return (
    <Stack gap="xs">
      <Button
        label={isTranscribing ? '⏹ Stop Transcription' : '🎙 Start Transcription'}
        variant="outline"
        onPress={onToggle}
      />
      {isTranscribing && (
        <Text variant="caption" muted center>
          Recording… Tap stop to save transcript
        </Text>
      )}
      {/* Nothing fills the transcript, and no doctor may dictate into nothing. */}
      <Text variant="caption" tone="warning" center>
        Speech is not turned into text on this device.
      </Text>
      {!!transcript && (
        <Card tone="neutral" tinted>
          <Text>{transcript}</Text>
        </Card>
      )}
    </Stack>
  );
}
