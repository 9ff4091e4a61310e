import { usePathname, type Href } from 'expo-router';
import { type ReactNode, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { plural } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { SearchBar } from '@/ui/fields/SearchBar';
import { haptic } from '@/ui/haptic';
import { keyboardScrollProps } from '@/ui/keyboard';
import { Pressable } from '@/ui/Pressable';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import { filterProNavSections, isProNavItemActive, isProNavSectionCollapsed } from './proNav';
import type { ProNavItem, ProNavSection } from './proNavSections';

/** By heading: the sections that the person folded (true) or opened. */
export interface Folding {
  overrides: Record<string, boolean>;
  fold: (overrides: Record<string, boolean>) => void;
}

interface ProNavMenuProps {
  sections: ProNavSection[];
  folding: Folding;
  onGo: (href: Href) => void;
  /** Stands above the search, and makes room for what it finds. */
  children: ReactNode;
}

/** Every tool of the role, in sections that fold and can be searched. */
export function ProNavMenu({ sections, folding, onGo, children }: ProNavMenuProps) {
  const { overrides, fold } = folding;
  const { color } = useTheme();
  const pathname = usePathname();
  const [query, setQuery] = useState('');

  const found = filterProNavSections(sections, query);
  const isFolded = (section: ProNavSection) => isProNavSectionCollapsed(section, { pathname, query, overrides });
  const areAllFolded = found.every(isFolded);
  const change = (changes: Record<string, boolean>) => {
    haptic.select();
    fold(changes);
  };
  const foldAll = () => change(Object.fromEntries(found.map(({ heading }) => [heading, !areAllFolded])));

  return (
    <ScrollView {...keyboardScrollProps} stickyHeaderIndices={[1]} contentContainerStyle={{ padding: 12 }}>
      {children}
      <View style={{ paddingVertical: 10, backgroundColor: color.surface }}>
        <SearchBar value={query} onChangeText={setQuery} placeholder="Search menu..." style={{ minHeight: 40 }} />
      </View>
      {found.length > 1 && !query.trim() && (
        <View style={styles.all}>
          <Text variant="caption" subtle style={styles.heading}>
            Sections
          </Text>
          <Pressable
            role="button"
            aria-label={areAllFolded ? 'Expand all sections' : 'Collapse all sections'}
            onPress={foldAll}
            style={styles.foldAll}
          >
            <Caption tone="primary" text={areAllFolded ? 'Expand all' : 'Collapse all'} />
          </Pressable>
        </View>
      )}
      {found.length === 0 && (
        <Stack top="xl" bottom="xl">
          <Caption center text={`No menu items match “${query.trim()}”`} />
        </Stack>
      )}
      {found.map((section) => {
        const { heading, items } = section;
        const folded = isFolded(section);
        return (
          <View key={heading}>
            <SectionToggle
              section={section}
              isFolded={folded}
              onPress={() => change({ ...overrides, [heading]: !folded })}
            />
            {!folded &&
              items.map((item) => (
                <MenuItem
                  key={item.href}
                  item={item}
                  isCurrent={isProNavItemActive(item.href, pathname)}
                  onPress={() => onGo(item.href)}
                />
              ))}
          </View>
        );
      })}
    </ScrollView>
  );
}

interface SectionToggleProps {
  section: ProNavSection;
  isFolded: boolean;
  onPress: () => void;
}

const SectionToggle = ({ section: { heading, items }, isFolded, onPress }: SectionToggleProps) => (
  <Pressable
    role="button"
    accessibilityHint={plural(items.length, 'item')}
    aria-expanded={!isFolded}
    onPress={onPress}
    style={styles.section}
  >
    <Text variant="caption" muted style={styles.heading}>
      {heading}
    </Text>
    <Row aria-hidden>
      <Caption text={String(items.length)} />
      <Caption text={isFolded ? '▸' : '▾'} />
    </Row>
  </Pressable>
);

function MenuItem({ item, isCurrent, onPress }: { item: ProNavItem; isCurrent: boolean; onPress: () => void }) {
  const { color, radii, fontFamily } = useTheme();
  const current = isCurrent && { color: color.primary, fontFamily: fontFamily.semibold };
  return (
    <Pressable
      role="button"
      aria-label={item.label}
      accessibilityState={{ selected: isCurrent }}
      // What browsers call the place where one is.
      {...{ 'aria-current': isCurrent && 'page' }}
      onPress={onPress}
      style={({ pressed }) => [
        styles.item,
        { borderRadius: radii.md },
        isCurrent && { backgroundColor: color.primarySoft },
        pressed && { backgroundColor: color.surfaceAlt },
      ]}
    >
      <Text aria-hidden maxFontSizeMultiplier={1.2} style={styles.icon}>
        {item.icon}
      </Text>
      <Text grow style={[{ fontSize: 15 }, current]}>
        {item.label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  foldAll: { minHeight: 44, justifyContent: 'center' },
  all: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 8 },
  section: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 44, paddingHorizontal: 8 },
  heading: { flex: 1, textTransform: 'uppercase', letterSpacing: 0.6 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44, paddingHorizontal: 8 },
  icon: { width: 26, textAlign: 'center', fontSize: 17 },
});
