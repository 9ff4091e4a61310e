import { type Ref, type RefObject, useImperativeHandle, useRef, useState } from 'react';
import { StyleSheet, TextInput, type TextInputProps, View } from 'react-native';

import type { VitalLevel } from '@/core/rules/clinical/vitalLevels';
import { Pressable } from '@/ui/Pressable';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toneColors, useTheme } from '@/ui/theme';

interface VitalInputProps {
  label: string;
  unit?: string;
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  keyboard?: 'numeric' | 'decimal-pad';
  level?: VitalLevel;
  ref?: Ref<TextInput>;
  returnKeyType?: TextInputProps['returnKeyType'];
  submitBehavior?: TextInputProps['submitBehavior'];
  onSubmitEditing?: () => void;
}

const TAGS = { danger: 'CRITICAL', warning: 'CHECK' };

/** One vital sign, large enough for the bedside, in the colour of how far it is out of range. */
export function VitalInput(props: VitalInputProps) {
  const { label, unit, value, onChangeText, placeholder, keyboard = 'numeric', level = 'normal' } = props;
  const { ref, returnKeyType = 'done', submitBehavior, onSubmitEditing } = props;
  const theme = useTheme();
  const { color, radii, fontFamily } = theme;
  const [focused, setFocused] = useState(false);
  const field = useRef<TextInput>(null);
  useImperativeHandle(ref, () => field.current!, []);
  const alarm = level === 'normal' ? undefined : { ...toneColors(theme, level), rim: color[level], tag: TAGS[level] };
  const shown = value ? alarm : undefined;

  return (
    <Stack gap="xs">
      <Row between wrap gap="none">
        <Text variant="caption" muted aria-hidden>
          {label}
        </Text>
        {shown && (
          <Text variant="caption" strong color={shown.fg} aria-live="polite">
            {shown.tag}
          </Text>
        )}
      </Row>
      <View
        style={[
          styles.box,
          { borderRadius: radii.lg, backgroundColor: shown?.bg ?? color.inputBg },
          { borderColor: alarm?.rim ?? (focused ? color.primary : color.inputBorder), borderWidth: focused ? 2 : 1.5 },
        ]}
      >
        <TextInput
          accessibilityLabel={label}
          accessibilityHint={unit}
          value={value}
          onChangeText={onChangeText}
          placeholder={placeholder}
          placeholderTextColor={color.placeholder}
          keyboardType={keyboard}
          ref={field}
          returnKeyType={returnKeyType}
          submitBehavior={submitBehavior}
          onSubmitEditing={onSubmitEditing}
          maxFontSizeMultiplier={1.3}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          // A placeholder as bold as a value would be read as one.
          style={[styles.text, { color: alarm?.fg ?? color.text, fontFamily: fontFamily[value ? 'bold' : 'regular'] }]}
        />
        {isBloodPressure(label, placeholder) && <Slash value={value} onChangeText={onChangeText} field={field} />}
        {!!unit && (
          <Text variant="caption" muted aria-hidden>
            {unit}
          </Text>
        )}
      </View>
    </Stack>
  );
}

const isBloodPressure = (label: string, placeholder = '') =>
  placeholder.includes('/') || (/blood\s*pressure|\bbp\b/i.test(label) && !/systolic|diastolic/i.test(label));

interface SlashProps extends Pick<VitalInputProps, 'value' | 'onChangeText'> {
  field: RefObject<TextInput | null>;
}

/** A number pad has none. */
function Slash({ value, onChangeText, field }: SlashProps) {
  const { color, radii } = useTheme();
  const isThere = value.includes('/');
  const handleInsertSlash = () => {
    // Before a number it would measure nothing.
    if (!isThere && value.trim()) onChangeText(`${value.trim()}/`);
    // In a browser the button has taken the focus, and the lower number would be typed nowhere.
    field.current?.focus();
  };
  return (
    <Pressable
      role="button"
      aria-label="Insert slash separator between systolic and diastolic"
      hitSlop={8}
      // The second half of a double tap takes the focus, too.
      repeats
      onPress={handleInsertSlash}
      style={[
        styles.slash,
        { borderRadius: radii.sm },
        isThere
          ? { backgroundColor: color.surfaceAlt, borderColor: color.border }
          : { backgroundColor: color.primarySoft, borderColor: color.primary },
      ]}
    >
      <Text variant="heading" color={isThere ? color.textMuted : color.primary}>
        /
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: { height: 58, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 12 },
  text: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    fontSize: 22,
    padding: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  slash: { width: 44, height: 44, borderWidth: 1, alignItems: 'center', justifyContent: 'center' },
});
