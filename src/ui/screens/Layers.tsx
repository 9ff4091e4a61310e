import { Children, isValidElement } from 'react';
import { View } from 'react-native';

import { type LayoutProps, Stack } from '../Stack';

/** A `Stack` in which each child lies over those below it, as one with an `Autocomplete` inside must for its list. */
export function Layers({ children, ...stack }: LayoutProps) {
  const layers = Children.toArray(children);
  return (
    <Stack {...stack}>
      {layers.map((layer, place) => (
        <View key={isValidElement(layer) ? layer.key : place} style={{ zIndex: layers.length - place }}>
          {layer}
        </View>
      ))}
    </Stack>
  );
}
