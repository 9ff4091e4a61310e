import { StyleSheet, useWindowDimensions } from 'react-native';

import { isAmbiguousApiFailure } from '@/core/api/errors';
import { type CareCapabilities, type CareMode, useCareMode } from '@/core/session/careMode';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Pressable } from '@/ui/Pressable';
import { Section } from '@/ui/Section';
import { useAction } from '@/ui/sending/useAction';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

const CHOICES: { value: CareCapabilities['preference']; label: string; needs: CareMode[] }[] = [
  { value: 'outpatient', label: 'Outpatient', needs: ['outpatient'] },
  { value: 'inpatient', label: 'Inpatient', needs: ['inpatient'] },
  { value: 'both', label: 'Both', needs: ['outpatient', 'inpatient'] },
];

/** In which of the facility's settings the person works, by which their tabs are made. */
export function CareModeSwitch() {
  const { color, radii } = useTheme();
  const { fontScale } = useWindowDimensions();
  const { capabilities, usingFallback, setPreference, fetch } = useCareMode();
  const { run, busy } = useAction({ exclusive: true });
  if (!capabilities) return null;

  const { facilityCareModes, preference } = capabilities;
  const supports = (needs: CareMode[]) => needs.every((mode) => facilityCareModes.includes(mode));
  const choose = (value: CareCapabilities['preference']) => {
    if (value === preference) return;
    void run(value, () => setPreference(value), {
      ok: 'Care mode updated',
      fail: 'Could not update care mode',
      otherwise: (failure) => isAmbiguousApiFailure(failure) && fetch({ force: true }),
    });
  };
  return (
    <Section title="Care mode">
      <Card padding={4} accessibilityRole="radiogroup" accessibilityLabel="Care mode" style={styles.choices}>
        {CHOICES.map(({ value, label, needs }) => {
          const isChosen = value === preference;
          return (
            <Pressable
              key={value}
              role="radio"
              aria-label={label}
              aria-checked={isChosen}
              aria-busy={busy(value)}
              disabled={!supports(needs) || busy()}
              onPress={() => choose(value)}
              style={[
                styles.choice,
                { flexBasis: 88 * fontScale, borderRadius: radii.lg, opacity: supports(needs) ? 1 : 0.4 },
                isChosen && { backgroundColor: color.primary },
              ]}
            >
              <Text variant="label" center color={isChosen ? color.onPrimary : color.text}>
                {busy(value) ? '…' : label}
              </Text>
            </Pressable>
          );
        })}
      </Card>
      <Caption
        text={
          supports(['outpatient', 'inpatient'])
            ? 'Switch between the outpatient queue and inpatient rounds, or see both. This changes your tabs.'
            : usingFallback
              ? 'Your work settings could not be read, so other options are unavailable for now.'
              : 'Your facility supports a single care setting, so other options are unavailable.'
        }
      />
    </Section>
  );
}

const styles = StyleSheet.create({
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  choice: { flexGrow: 1, minHeight: 44, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 4 },
});
