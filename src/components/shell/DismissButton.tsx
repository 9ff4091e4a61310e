import { StyleSheet } from 'react-native';

import { Pressable } from '@/ui/Pressable';
import { Text } from '@/ui/Text';

/** The cross that takes a banner away. */
export const DismissButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={label} onPress={onPress} style={styles.target}>
    <Text aria-hidden muted allowFontScaling={false}>
      ✕
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  target: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
