import { Stack as Navigator } from 'expo-router';
import type { ReactNode } from 'react';

import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Screen } from '@/ui/screens/Screen';
import { Stack } from '@/ui/Stack';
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
    <Screen title={title} headerLeft={<BackNav fallback="/(tabs)/profile" />} maxWidth={680} gap="xl" scroll>
      <Navigator.Screen options={{ title }} />
      <Stack gap="sm">
        <Caption text="Last updated: July 2026" />
        <Caption text={caption} />
      </Stack>
      {sections.map(({ heading, paragraphs }) => (
        <Stack key={heading} gap="sm">
          <Text variant="heading" role="heading" aria-level={2}>
            {heading}
          </Text>
          {paragraphs.map((paragraph) => (
            <Text key={paragraph} selectable>
              {paragraph}
            </Text>
          ))}
        </Stack>
      ))}
      {children}
    </Screen>
  );
}
