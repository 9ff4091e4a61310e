import type { ReactNode } from 'react';
import { type StyleProp, type ViewStyle } from 'react-native';
import { Pressable, type PressableProps } from './Pressable';

interface TabProps extends Pick<PressableProps, 'onLayout'> {
  title: string;
  count?: number | string;
  isSelected: boolean;
  onPress: () => void;
  style: StyleProp<ViewStyle>;
  /** The title and, after it, a `CountPill`. */
  children: ReactNode;
}

/** One tab of any row of tabs, as a finger and a screen reader meet it. */
export const Tab = ({ title, count, isSelected, ...look }: TabProps) => (
  <Pressable
    role="tab"
    aria-selected={isSelected}
    aria-label={count ? `${title}, ${count}` : title}
    hitSlop={{ top: 4, bottom: 4 }}
    {...look}
  />
);
