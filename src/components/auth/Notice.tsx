import { StyleSheet, View } from 'react-native';

import { Button } from '@/ui/Button';
import { Text } from '@/ui/Text';
import { type StatusTone, toneColors, useTheme } from '@/ui/theme';

interface NoticeProps {
  tone: StatusTone;
  text: string;
  /** What follows from it, in smaller print. */
  note?: string;
  button?: { label: string; onPress: () => void };
}

/** Something the person should know before going on, and the way on where there is one. */
export function Notice({ tone, text, note, button }: NoticeProps) {
  const theme = useTheme();
  const { bg, fg } = toneColors(theme, tone);
  return (
    <View role="alert" style={[styles.box, { backgroundColor: bg, borderRadius: theme.radii.md }]}>
      <Text variant="label" color={fg}>
        {text}
      </Text>
      {!!note && (
        <Text variant="caption" muted>
          {note}
        </Text>
      )}
      {button && <Button {...button} variant="outline" size="sm" fullWidth={false} style={styles.button} />}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { padding: 14, gap: 8 },
  button: { alignSelf: 'flex-start' },
});
