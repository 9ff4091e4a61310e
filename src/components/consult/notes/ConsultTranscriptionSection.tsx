import { useStore } from 'zustand';

import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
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
      {isTranscribing && <Caption center text="Recording… Tap stop to save transcript" />}
      {/* Nothing fills the transcript, and no doctor may dictate into nothing. */}
      <Caption tone="warning" center text="Speech is not turned into text on this device." />
      {!!transcript && (
        <Card tone="neutral" tinted>
          <Text>{transcript}</Text>
        </Card>
      )}
    </Stack>
  );
}
