import { useStore } from 'zustand';

import { consultationsApi } from '@/core/api/endpoints/consultations';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import type { Workspace } from '../workspace/useWorkspace';

export function ConsultTranscriptionSection({ workspace }: { workspace: Workspace }) {
  const { id, draft, differential } = workspace;
  const isTranscribing = useStore(draft, (now) => now.isTranscribing);
  const transcript = useStore(draft, (now) => now.transcript);
  const { run } = useAction();

  const save = async () => {
    await consultationsApi.addNote(id, { content: transcript, type: 'transcription' });
    draft.setState({ transcript: '' });
    differential.afterTranscript();
  };
  function toggle() {
    draft.setState({ isTranscribing: !isTranscribing });
    if (!isTranscribing) return toast.info('Recording started. Speak naturally.');
    if (!transcript.trim()) return;
    void run('transcript', save, {
      ok: 'Transcription captured & AI Co-Pilot updated',
      fail: 'Could not save transcription',
    });
  }
  return (
    <Stack gap="xs">
      <Button
        label={isTranscribing ? '⏹ Stop Transcription' : '🎙 Start Transcription'}
        variant="outline"
        onPress={toggle}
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
