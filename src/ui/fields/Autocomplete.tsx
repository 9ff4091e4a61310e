import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Input, type InputProps } from './Input';
import { Pressable } from '../Pressable';
import { Text } from '../Text';
import { useTheme } from '../theme';
import { useSeen } from '../useSeen';

export type AutocompleteProps<Item> = {
  value: string;
  onChangeText: (text: string) => void;
  /** A failure is silent: what isn't on the list can still be typed. */
  fetchSuggestions: (query: string) => Promise<Item[]>;
  getLabel: (item: Item) => string;
  getSublabel?: (item: Item) => string | null | undefined;
  getKey?: (item: Item, index: number) => string;
  onSelect?: (item: Item) => void;
  label?: string;
  placeholder?: string;
  /** The shortest text that is searched; 0 also searches an empty field. */
  minChars?: number;
  debounceMs?: number;
  maxVisible?: number;
  emptyText?: string;
  /** Empties the field after a pick, for a field that collects into a list. */
  clearOnSelect?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  inputProps?: Omit<InputProps, 'value' | 'onChangeText' | 'label' | 'placeholder'>;
};

const ROW = 52;

export function Autocomplete<Item>(props: AutocompleteProps<Item>) {
  const { value, onChangeText, fetchSuggestions, getLabel, getSublabel, getKey, onSelect } = props;
  const { label, placeholder, minChars = 1, debounceMs = 250, maxVisible = 5, emptyText = 'No matches' } = props;
  const { clearOnSelect = false, containerStyle, inputProps } = props;
  const { color, radii, shadow } = useTheme();
  const [suggestions, setSuggestions] = useState<Item[]>([]);
  const [open, setOpen] = useState(false);
  const [loading, setLoading] = useState(false);
  const [fieldHeight, setFieldHeight] = useState(58);
  // Only the search started last may answer, and only while the person is at the field.
  const search = useRef(0);
  const focused = useRef(false);
  const typing = useRef<ReturnType<typeof setTimeout>>(undefined);
  const leaving = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(
    () => () => {
      clearTimeout(typing.current);
      clearTimeout(leaving.current);
    },
    [],
  );

  const shown = suggestions.map(getLabel).join();
  const seen = useSeen(shown);
  const isSearched = (text: string) => text.trim().length >= minChars;

  const find = async (query: string) => {
    const own = ++search.current;
    setLoading(true);
    const found = await fetchSuggestions(query).catch(() => undefined);
    if (own !== search.current) return;
    setLoading(false);
    if (!focused.current) return;
    setSuggestions(Array.isArray(found) ? found : []);
    // A search that failed hasn't found "no matches".
    setOpen(!!found);
  };
  /** Whatever is under way answers to nobody. */
  const stop = () => {
    search.current++;
    clearTimeout(typing.current);
    setSuggestions([]);
    setOpen(false);
    setLoading(false);
  };
  const edit = (text: string) => {
    onChangeText(text);
    if (!isSearched(text)) return stop();
    clearTimeout(typing.current);
    typing.current = setTimeout(() => find(text), debounceMs);
  };
  const pick = (item: Item) => {
    stop();
    onSelect?.(item);
    onChangeText(clearOnSelect ? '' : getLabel(item));
  };
  const closeSoon = () => {
    leaving.current = setTimeout(() => setOpen(false), 150);
  };

  return (
    <View style={[{ zIndex: open ? 20 : 1 }, containerStyle]}>
      <View onLayout={({ nativeEvent }) => setFieldHeight(nativeEvent.layout.height)}>
        <Input
          autoCorrect={false}
          {...inputProps}
          label={label}
          placeholder={placeholder}
          value={value}
          onChangeText={edit}
          rightIcon={
            loading ? <ActivityIndicator aria-hidden size="small" color={color.textMuted} /> : inputProps?.rightIcon
          }
          onFocus={(event) => {
            inputProps?.onFocus?.(event);
            clearTimeout(leaving.current);
            focused.current = true;
            if (isSearched(value)) find(value);
          }}
          onBlur={(event) => {
            inputProps?.onBlur?.(event);
            focused.current = false;
            closeSoon();
          }}
        />
      </View>
      {open && (suggestions.length > 0 || (!loading && isSearched(value))) && (
        <View
          // While a slow search is on its way the former hits stand there, and a look-alike takes their place.
          pointerEvents={seen && seen !== shown ? 'none' : 'auto'}
          style={[
            styles.list,
            shadow.lg,
            { top: fieldHeight + 4, borderRadius: radii.lg },
            { backgroundColor: color.surface, borderColor: color.border },
          ]}
        >
          {suggestions.length === 0 ? (
            <Text variant="caption" muted aria-live="polite" style={styles.empty}>
              {emptyText}
            </Text>
          ) : (
            <ScrollView keyboardShouldPersistTaps="handled" nestedScrollEnabled style={{ maxHeight: ROW * maxVisible }}>
              {suggestions.map((item, index) => {
                const sublabel = getSublabel?.(item);
                return (
                  <Pressable
                    key={getKey?.(item, index) ?? `${getLabel(item)}-${index}`}
                    role="button"
                    android_ripple={{ color: color.primarySoft }}
                    // In a browser a press or the tab key takes the focus here from the field: the list stays open.
                    onFocus={() => clearTimeout(leaving.current)}
                    onBlur={closeSoon}
                    onPress={() => pick(item)}
                    style={({ pressed }) => [
                      styles.row,
                      index > 0 && { borderTopWidth: 1, borderTopColor: color.divider },
                      pressed && { backgroundColor: color.primarySoft },
                    ]}
                  >
                    <Text variant="bodyMedium" numberOfLines={1}>
                      {getLabel(item)}
                    </Text>
                    {!!sublabel && (
                      <Text variant="caption" muted numberOfLines={1} style={styles.sublabel}>
                        {sublabel}
                      </Text>
                    )}
                  </Pressable>
                );
              })}
            </ScrollView>
          )}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { position: 'absolute', left: 0, right: 0, zIndex: 30, borderWidth: 1, overflow: 'hidden' },
  empty: { padding: 14 },
  row: { minHeight: ROW, justifyContent: 'center', paddingHorizontal: 14, paddingVertical: 10 },
  sublabel: { marginTop: 2 },
});
