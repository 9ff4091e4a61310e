import { StyleSheet } from 'react-native';

import { Caption } from '@/ui/Caption';
import { Pressable } from '@/ui/Pressable';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

interface ScoreInputProps {
  label: string;
  /** Before each number, for whoever hears it. */
  tag: string;
  value: string;
  /** A second tap takes the score back. */
  onChangeText: (score: string) => void;
}

const SCORES = Array.from({ length: 11 }, (_, score) => score);

export function ScoreInput({ label, tag, value, onChangeText }: ScoreInputProps) {
  const { color, radii } = useTheme();
  const bandOf = (score: number) => (score >= 7 ? color.danger : score >= 4 ? color.warning : color.primary);
  return (
    <Stack gap="xs">
      <Caption text={label} />
      <Row wrap>
        {SCORES.map((score) => {
          const isChosen = String(score) === value;
          const fill = isChosen ? bandOf(score) : color.surface;
          return (
            <Pressable
              key={score}
              role="button"
              aria-label={`${tag} ${score}`}
              accessibilityState={{ selected: isChosen }}
              aria-pressed={isChosen}
              onPress={() => onChangeText(isChosen ? '' : String(score))}
              style={[
                styles.score,
                { borderRadius: radii.md, backgroundColor: fill, borderColor: isChosen ? fill : color.borderStrong },
              ]}
            >
              <Text strong color={isChosen ? color.onPrimary : color.text}>
                {score}
              </Text>
            </Pressable>
          );
        })}
      </Row>
    </Stack>
  );
}

const styles = StyleSheet.create({
  score: { minWidth: 44, minHeight: 44, borderWidth: 1, alignItems: 'center', justifyContent: 'center' },
});
