import { useId, useState } from 'react';
import { type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';

import { onlyDigits } from '@/core/rules/typed';
import { Text } from '../Text';
import { useTheme } from '../theme';

export type OTPInputProps = {
  value: string;
  onChange: (code: string) => void;
  /** Called with the code each time an edit fills the last box. */
  onComplete?: (code: string) => void;
  length?: number;
  error?: string | null;
  autoFocus?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function OTPInput({ value, onChange, onComplete, length = 6, error, autoFocus = true, style }: OTPInputProps) {
  const { color, radii } = useTheme();
  const [focused, setFocused] = useState(false);
  const errorId = useId();

  const edit = (typed: string) => {
    const code = onlyDigits(typed).slice(0, length);
    if (code === value) return;
    onChange(code);
    if (code.length === length) onComplete?.(code);
  };

  return (
    <View style={style}>
      <View>
        <View aria-hidden style={styles.boxes}>
          {Array.from({ length }, (_, place) => {
            const digit = value[place];
            const active = focused && place === value.length;
            const rim = active ? color.primary : digit ? color.borderStrong : color.inputBorder;
            return (
              <View
                key={place}
                style={[
                  styles.box,
                  { borderRadius: radii.lg, backgroundColor: digit ? color.primarySoft : color.inputBg },
                  { borderColor: error ? color.danger : rim, borderWidth: active ? 2 : 1.5 },
                ]}
              >
                <Text variant="title" maxFontSizeMultiplier={1.2}>
                  {digit}
                </Text>
              </View>
            );
          })}
        </View>
        {/* Lies unseen over the boxes, so that a tap focuses it and a long press offers to paste. No `maxLength`: it
            would cut a pasted "123 456" before the blank is gone. */}
        <TextInput
          accessibilityLabel={`Code, ${length} digits`}
          accessibilityHint={error ?? undefined}
          {...{ 'aria-describedby': error ? errorId : undefined, 'aria-invalid': !!error }}
          value={value}
          onChangeText={edit}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          autoFocus={autoFocus}
          keyboardType="number-pad"
          autoComplete="one-time-code"
          textContentType="oneTimeCode"
          caretHidden
          selectionColor="transparent"
          style={styles.input}
        />
      </View>
      {!!error && (
        <Text
          variant="caption"
          id={errorId}
          role="alert"
          aria-live="polite"
          center
          color={color.danger}
          style={styles.error}
        >
          {error}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  boxes: { flexDirection: 'row', justifyContent: 'center', gap: 8 },
  box: { flex: 1, maxWidth: 56, aspectRatio: 0.82, alignItems: 'center', justifyContent: 'center' },
  input: {
    position: 'absolute',
    inset: 0,
    color: 'transparent',
    backgroundColor: 'transparent',
    outlineStyle: 'solid',
    outlineWidth: 0,
    padding: 0,
  },
  error: { marginTop: 8 },
});
