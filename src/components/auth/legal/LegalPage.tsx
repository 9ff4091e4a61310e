import { Stack } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';

interface LegalPageProps {
  title: string;
  /** What else binds the reader. */
  caption?: string;
  sections: readonly { heading: string; paragraphs: readonly string[] }[];
  children?: ReactNode;
}

/** A legal text that is part of the app, so that it can be read without a network. */
export function LegalPage({ title, caption, sections, children }: LegalPageProps) {
  return (
    <Screen title={title} headerLeft={<BackNav fallback="/(tabs)/profile" />} maxWidth={680} scroll>
      <Stack.Screen options={{ title }} />
      <Caption text="Last updated: July 2026" />
      {!!caption && (
        <Text variant="caption" muted style={{ marginTop: 8 }}>
          {caption}
        </Text>
      )}
      {sections.map(({ heading, paragraphs }) => (
        <View key={heading} style={{ marginTop: 24, gap: 8 }}>
          <Text variant="heading" role="heading">
            {heading}
          </Text>
          {paragraphs.map((paragraph) => (
            <Text key={paragraph} selectable>
              {paragraph}
            </Text>
          ))}
        </View>
      ))}
      {children}
    </Screen>
  );
}
