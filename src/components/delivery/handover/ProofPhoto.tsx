import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Picture } from '@/ui/Picture';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import type { useProofPhoto } from './useProofPhoto';

export function ProofPhoto({ photo, isAttaching, attach, remove }: ReturnType<typeof useProofPhoto>) {
  return (
    <Stack gap="sm">
      <Text variant="label" muted>
        Proof of delivery photo (optional)
      </Text>
      {photo && <Picture uri={photo.uri} label="Proof of delivery" />}
      <SmallButtons
        variant="outline"
        disabled={isAttaching}
        buttons={[
          { label: '📷 Take photo', onPress: () => attach('camera') },
          { label: '🖼️ Choose photo', onPress: () => attach('library') },
          !!photo && { label: 'Remove photo', variant: 'ghost', onPress: remove },
        ]}
      />
    </Stack>
  );
}
