/*
 * Shows the appointment in use and offers the others, in one of three shapes set by the number of
 * alternates. With none, the whole strip is a button to staff identity. With one, the strip is
 * plain and the switch button stands below it. With more, the strip folds a list open and shut.
 * The component keeps only the open state; the switch itself and its progress belong to the
 * parent, through onSwitchRole and isSwitching.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { PractitionerRole } from '@/core/session/practitioner';
import { Caption } from '@/ui/Caption';
import { Dot } from '@/ui/Dot';
import { haptic } from '@/ui/haptic';
import { Pressable } from '@/ui/Pressable';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import { formatHatAppointmentSummary, type HatSwitcherState } from './hats';

interface ActiveHatFacilityPillProps {
  hats: HatSwitcherState;
  /** Whether a switch is under way: to this appointment, or to any. */
  isSwitching: (practitionerRoleId?: string) => boolean;
  /**
   * Gets the whole appointment, not just its id.
   */
  onSwitchRole: (appointment: PractitionerRole) => void;
  /**
   * Reached from the strip itself when there are no alternates, and from the link at the foot of
   * the opened list.
   */
  onManageStaffIdentity: () => void;
}

/** The appointment the person works under, with the others one tap away. */
export function ActiveHatFacilityPill(props: ActiveHatFacilityPillProps) {
  const { hats, isSwitching, onSwitchRole, onManageStaffIdentity } = props;
  const { activeHatLabel, activeFacilityLabel, activeRoles, alternateRoles } = hats;
  const { color, radii } = useTheme();
  // Matters only for a list, since a single alternate shows regardless. Choosing an option doesn't
  // change it, so the list stays open while the switch runs.
  const [isExpanded, setExpanded] = useState(false);

  // Counts the active roles, while the shape follows the alternates: two active roles with one
  // alternate give the plain strip with '2 HATS'.
  const count = activeRoles.length;
  const isList = alternateRoles.length > 1;
  // For screen readers. Empty parts are dropped, so without a facility it reads 'Active hat Nurse'
  // and not 'Active hat Nurse at'.
  const hat = `Active hat ${[activeHatLabel, activeFacilityLabel].filter(Boolean).join(' at ')}`;
  const toggle = () => {
    haptic.select();
    setExpanded(!isExpanded);
  };

  // Built once and placed in whichever of the three strips is shown, so that they can't drift
  // apart.
  const identity = (
    <>
      <Dot tone="primary" size={7} />
      <Stack gap="none" grow>
        <Text variant="label" numberOfLines={2}>
          {activeHatLabel}
        </Text>
        <Caption numberOfLines={2} text={activeFacilityLabel} />
      </Stack>
    </>
  );
  // Looks like a button but takes no presses itself: where the strip can be pressed, the Pressable
  // around it does the work.
  const chip = (words: string) => (
    <View style={[styles.chip, { backgroundColor: color.surface, borderColor: color.borderStrong }]}>
      <Caption tone="primary" text={words} />
    </View>
  );

  return (
    <View
      style={[styles.box, { backgroundColor: color.primarySoft, borderColor: color.border, borderRadius: radii.lg }]}
    >
      {alternateRoles.length === 0 && (
        <Pressable
          role="button"
          aria-label={`${hat}. Open staff identity and facilities`}
          onPress={onManageStaffIdentity}
          style={styles.identity}
        >
          {identity}
          {chip('Staff ID ›')}
        </Pressable>
      )}
      {alternateRoles.length === 1 && (
        <View style={styles.identity}>
          {identity}
          {chip(`${count} HATS`)}
        </View>
      )}
      {isList && (
        <Pressable
          role="button"
          aria-label={`${hat}. Tap to switch among ${count} hats`}
          aria-expanded={isExpanded}
          disabled={isSwitching()}
          onPress={toggle}
          style={styles.identity}
        >
          {identity}
          {chip(`⇄ ${count} Hats ${isExpanded ? '▴' : '▾'}`)}
        </Pressable>
      )}

      {(isExpanded || !isList) &&
        alternateRoles.map((target) => (
          <HatSwitchOptionButton
            key={target.practitionerRoleId}
            target={target}
            ctaLabel={isList ? 'Switch' : '1-tap ⇄'}
            isSwitching={isSwitching}
            onSelect={onSwitchRole}
          />
        ))}
      {isList && isExpanded && (
        <Pressable
          role="link"
          aria-label="Manage staff appointments and facilities"
          hitSlop={8}
          onPress={onManageStaffIdentity}
          style={styles.all}
        >
          <Caption tone="primary" text="All appointments ›" />
        </Pressable>
      )}
    </View>
  );
}

interface HatSwitchOptionButtonProps {
  target: PractitionerRole;
  ctaLabel: string;
  /**
   * With an id it asks about that appointment, without one about any switch at all.
   */
  isSwitching: (practitionerRoleId?: string) => boolean;
  onSelect: (target: PractitionerRole) => void;
}

/**
 * One alternate appointment as a button. While any switch runs, every option is disabled and
 * dimmed, so a second switch can't be started from here; only the chosen one says 'Switching…' and
 * is announced as busy.
 */
function HatSwitchOptionButton({ target, ctaLabel, isSwitching, onSelect }: HatSwitchOptionButtonProps) {
  const { color, radii } = useTheme();
  const { hatLabel, facilityLabel, fullLabel } = formatHatAppointmentSummary(target);
  const isChosen = isSwitching(target.practitionerRoleId);
  // Being locked outranks being pressed in the style below: opacity is 0.55 when locked, else 0.78
  // under the finger, else 1.
  const isLocked = isSwitching();
  return (
    <Pressable
      role="button"
      aria-label={`Switch active hat to ${[hatLabel, facilityLabel].filter(Boolean).join(' at ')}`}
      aria-busy={isChosen}
      disabled={isLocked}
      hitSlop={3}
      onPress={() => onSelect(target)}
      style={({ pressed }) => [
        styles.option,
        { backgroundColor: color.surface, borderColor: color.borderStrong, borderRadius: radii.md },
        { opacity: isLocked ? 0.55 : pressed ? 0.78 : 1 },
      ]}
    >
      <Text variant="caption" grow>
        ⇄ {isChosen ? 'Switching…' : fullLabel}
      </Text>
      <Caption tone="primary" text={isChosen ? '…' : ctaLabel} />
    </Pressable>
  );
}

/**
 * An option is at least 38 high, and its hitSlop of 3 above and below makes 44 to touch. The gap
 * of 8 in the box is wider than the 6 that two neighbours add between them, so their touch areas
 * don't overlap.
 */
const styles = StyleSheet.create({
  box: { borderWidth: 1, padding: 10, gap: 8 },
  identity: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 40 },
  all: { alignSelf: 'flex-end', paddingVertical: 4 },
  chip: { borderWidth: 1, borderRadius: 999, paddingHorizontal: 8, paddingVertical: 3 },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 38,
    borderWidth: 1,
    paddingHorizontal: 10,
    paddingVertical: 8,
  },
});
