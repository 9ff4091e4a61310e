import type { ReactNode } from 'react';
import { View } from 'react-native';

import { Text } from './Text';

/** A group of settings under its name. */
export const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <View style={{ gap: 8 }}>
    <Text variant="label" muted role="heading" aria-level={2} style={{ paddingLeft: 4 }}>
      {title}
    </Text>
    {children}
  </View>
);
