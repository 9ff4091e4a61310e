import type { ReactNode } from 'react';
import { View, type ViewProps } from 'react-native';

import { spacing } from './tokens';

export type Space = keyof typeof spacing;

export interface LayoutProps extends Pick<
  ViewProps,
  'role' | 'aria-label' | 'aria-hidden' | 'aria-live' | 'accessible' | 'pointerEvents' | 'testID'
> {
  gap?: Space;
  /** Across the direction in which the children follow each other. */
  align?: 'start' | 'center' | 'end' | 'stretch';
  /** Takes the room that its neighbours leave, and gives way before they do. */
  grow?: boolean;
  /** Room above and below it, where no parent's gap gives that: a list's header, say. */
  top?: Space;
  bottom?: Space;
  children?: ReactNode;
}

/** One below the other. */
export function Stack({ gap = 'md', align = 'stretch', grow, top, bottom, ...view }: LayoutProps) {
  return <View {...view} style={layoutOf({ gap, align, grow, top, bottom })} />;
}

export const layoutOf = ({ gap = 'none', align = 'stretch', grow, top = 'none', bottom = 'none' }: LayoutProps) => [
  { gap: spacing[gap], alignItems: ALIGN[align], paddingTop: spacing[top], paddingBottom: spacing[bottom] },
  grow && { flex: 1, minWidth: 0 },
];

const ALIGN = { start: 'flex-start', center: 'center', end: 'flex-end', stretch: 'stretch' } as const;
