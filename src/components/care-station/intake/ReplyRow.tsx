import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';

import { useStation, useStationState } from '../station/station';

interface ReplyRowProps {
  /** Where the station keeps it, so that it outlives the coming and going of staff. */
  draft: 'reply' | 'terminalMessage';
  label: string;
  placeholder: string;
  isSending: boolean;
  onSend: () => void;
}

export function ReplyRow({ draft, isSending, onSend, ...words }: ReplyRowProps) {
  const { set } = useStation();
  const typed = useStationState((state) => state[draft]);
  return (
    <Row>
      <Stack grow>
        <Input
          {...words}
          value={typed}
          onChangeText={(text) => set({ [draft]: text })}
          onSubmitEditing={onSend}
          submitBehavior="submit"
          returnKeyType="send"
          autoComplete="off"
        />
      </Stack>
      <Button label="Send" fullWidth={false} loading={isSending} onPress={onSend} />
    </Row>
  );
}
