import { StyleSheet } from 'react-native';

import { PressScale } from '@/ui/PressScale';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { radii, spacing } from '@/ui/tokens';

/** Smaller than the kit's chip, since one stands under every section; its touch area makes up for that. */
export function AddToNoteChip({ label = '+ Add to note', onPress }: { label?: string; onPress: () => void }) {
  const { color } = useTheme();
  return (
    <PressScale
      onPress={onPress}
      hitSlop={6}
      frameStyle={styles.frame}
      style={[styles.chip, { backgroundColor: color.primarySoft }]}
    >
      <Text variant="caption" tone="primary" strong>
        {label}
      </Text>
    </PressScale>
  );
}

const styles = StyleSheet.create({
  frame: { alignSelf: 'flex-start' },
  chip: { minHeight: 32, justifyContent: 'center', paddingHorizontal: spacing.md, borderRadius: radii.pill },
});
