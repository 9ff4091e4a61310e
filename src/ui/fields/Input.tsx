import {
  type ComponentPropsWithRef,
  type ReactNode,
  useEffect,
  useId,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import {
  Animated,
  type StyleProp,
  StyleSheet,
  TextInput,
  type TextStyle,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { motion } from '@/platform/motion';
import { Faulty } from './firstError';
import { fitLine } from '../fitLine';
import { useAnimatedValue } from '../motion';
import { Pressable } from '../Pressable';
import { Text } from '../Text';
import { useTheme } from '../theme';

export type InputProps = Omit<ComponentPropsWithRef<typeof TextInput>, 'style'> & {
  /** Rests in the field while that is empty, and stands above the text otherwise. */
  label?: string;
  /** Takes the place of `helperText`. */
  error?: string | null;
  helperText?: string;
  /** What to know before this is sent, such as that the record has changed. Takes the place of `helperText`, too. */
  warning?: string;
  leftIcon?: ReactNode;
  rightIcon?: ReactNode;
  onRightIconPress?: () => void;
  containerStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
};

export function Input({
  label,
  error,
  warning,
  helperText,
  leftIcon,
  rightIcon,
  onRightIconPress,
  ...rest
}: InputProps) {
  const { containerStyle, inputStyle, placeholder, onFocus, onBlur, ref, ...field } = rest;
  const { value, multiline = false } = field;
  const { color, radii, fontFamily } = useTheme();
  const [focused, setFocused] = useState(false);
  const noteId = useId();
  const input = useRef<TextInput>(null);
  // It is there by the time that anybody can ask for it.
  useImperativeHandle(ref, () => input.current!, []);

  // A label is never cut, for what is cut is its unit: it gets smaller, and then goes above the field.
  const { fontScale } = useWindowDimensions();
  const [room, setRoom] = useState(0);
  const labelSize = fitLine(label ?? '', 16, room / Math.min(fontScale, 1.2), 0.58);
  const isInside = !!label && labelSize >= 10.5;

  const note = error || warning || helperText;
  const accent = error ? color.danger : focused ? color.primary : undefined;
  const iconTop = multiline && styles.iconTop;
  return (
    <View style={containerStyle}>
      {!!error && <Faulty field={input} />}
      {!!label && !isInside && (
        <Text variant="caption" aria-hidden color={accent ?? color.textMuted} style={styles.labelAbove}>
          {label}
        </Text>
      )}
      <View
        style={[
          styles.box,
          { minHeight: isInside ? (multiline ? 104 : 56) : multiline ? 96 : 50 },
          { backgroundColor: color.inputBg, borderRadius: radii.lg },
          { borderColor: accent ?? color.inputBorder, borderWidth: focused ? 2 : 1.5 },
        ]}
      >
        {leftIcon && <View style={[styles.leftIcon, iconTop]}>{leftIcon}</View>}
        <View
          style={styles.field}
          onLayout={({ nativeEvent }) => setRoom(Math.round(nativeEvent.layout.width / 4) * 4)}
        >
          {isInside && (
            <FloatingLabel
              label={label}
              size={labelSize}
              floats={focused || !!value}
              rest={multiline ? 22 : 20}
              color={accent ?? color.textMuted}
            />
          )}
          <TextInput
            ref={input}
            accessibilityLabel={label ?? placeholder}
            accessibilityHint={note}
            placeholderTextColor={color.placeholder}
            {...field}
            {...{ 'aria-describedby': note ? noteId : undefined, 'aria-invalid': !!error }}
            placeholder={!isInside || focused ? placeholder : undefined}
            onFocus={(event) => {
              setFocused(true);
              onFocus?.(event);
            }}
            onBlur={(event) => {
              setFocused(false);
              onBlur?.(event);
            }}
            style={[
              styles.text,
              { color: color.text, fontFamily: fontFamily.regular },
              isInside
                ? { paddingTop: 22, paddingBottom: multiline ? 12 : 8 }
                : { paddingVertical: multiline ? 12 : 0 },
              multiline && { minHeight: isInside ? 80 : 72, textAlignVertical: 'top' },
              inputStyle,
            ]}
          />
        </View>
        {rightIcon && !onRightIconPress && <View style={[styles.rightIcon, iconTop]}>{rightIcon}</View>}
        {rightIcon && onRightIconPress && (
          <Pressable role="button" onPress={onRightIconPress} hitSlop={8} style={[styles.rightButton, iconTop]}>
            {rightIcon}
          </Pressable>
        )}
      </View>
      {!!note && (
        <Text
          variant="caption"
          id={noteId}
          role={error ? 'alert' : undefined}
          aria-live={error || warning ? 'polite' : undefined}
          subtle={!error && !warning}
          tone={error ? 'danger' : warning ? 'warning' : undefined}
          style={styles.note}
        >
          {note}
        </Text>
      )}
    </View>
  );
}

export const FormField = Input;

type FloatingLabelProps = { label: string; size: number; floats: boolean; rest: number; color: string };

/** Only for the eye: the field itself carries the label for screen readers. */
function FloatingLabel({ label, size, floats, rest, color }: FloatingLabelProps) {
  const { fontFamily } = useTheme();
  const floated = useAnimatedValue(floats ? 1 : 0);
  useEffect(() => {
    const duration = motion.reduced() ? 0 : 150;
    Animated.timing(floated, { toValue: floats ? 1 : 0, duration, useNativeDriver: false }).start();
  }, [floated, floats]);
  const between = (from: number, to: number) => floated.interpolate({ inputRange: [0, 1], outputRange: [from, to] });
  return (
    <Animated.Text
      aria-hidden
      numberOfLines={1}
      maxFontSizeMultiplier={1.2}
      style={[
        styles.label,
        {
          color,
          fontFamily: fontFamily.medium,
          top: between(rest - 2, 4),
          fontSize: between(size, Math.min(size, 11.5)),
        },
      ]}
    >
      {label}
    </Animated.Text>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 14 },
  field: { flex: 1, alignSelf: 'stretch' },
  label: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  labelAbove: { marginBottom: 4, marginLeft: 4 },
  text: { flexGrow: 1, fontSize: 16, paddingHorizontal: 0, outlineStyle: 'solid', outlineWidth: 0 },
  leftIcon: { marginRight: 10 },
  rightIcon: { marginLeft: 10 },
  rightButton: { minWidth: 44, minHeight: 44, alignItems: 'flex-end', justifyContent: 'center' },
  iconTop: { alignSelf: 'flex-start', marginTop: 18 },
  note: { marginTop: 6, marginLeft: 4 },
});
