import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button, type ButtonProps } from './Button';
import { Text } from './Text';
import { type Tone, toneColors, useTheme } from './theme';

interface NoticeProps {
  tone: Tone;
  text: string;
  /** What follows from it, in smaller print. */
  note?: string;
  button?: Pick<ButtonProps, 'label' | 'onPress' | 'loading' | 'disabled'>;
  /** More than two texts can say, above the button. */
  children?: ReactNode;
}

/** Something the person should know before going on, and the way on where there is one. */
export function Notice({ tone, text, note, button, children }: NoticeProps) {
  const theme = useTheme();
  const { bg } = toneColors(theme, tone);
  return (
    <View role="alert" style={[styles.box, { backgroundColor: bg, borderRadius: theme.radii.md }]}>
      <Text variant="label" tone={tone}>
        {text}
      </Text>
      {!!note && <Text variant="caption">{note}</Text>}
      {children}
      {button && <Button {...button} variant="outline" size="sm" fullWidth={false} style={styles.button} />}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { padding: 14, gap: 8 },
  button: { alignSelf: 'flex-start' },
});
