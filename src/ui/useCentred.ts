import { useWindowDimensions } from 'react-native';

const TABLET = 768;

/** A tablet's window, with room for two things side by side. */
export const useIsWide = (): boolean => useWindowDimensions().width >= TABLET;

/** On wide windows content keeps to a column in the middle; below, it has the whole width. */
export function useCentred(max: number | 'none') {
  const { width } = useWindowDimensions();
  if (max === 'none' || width < TABLET) return undefined;
  return { width: '100%', maxWidth: max, alignSelf: 'center' } as const;
}
