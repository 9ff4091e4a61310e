import { useWindowDimensions } from 'react-native';

const TABLET = 768;

/** A tablet's window, with room for two things side by side. */
export const useIsWide = (): boolean => useWindowDimensions().width >= TABLET;

/** Wide, and high too: elsewhere what stands above a list is kept low, so that the first screenful shows the list. */
export function useIsRoomy(): boolean {
  const { width, height } = useWindowDimensions();
  return width >= TABLET && height >= 900;
}

/** On wide windows content keeps to a column in the middle; below, it has the whole width. */
export function useCentred(max: number | 'none') {
  const { width } = useWindowDimensions();
  if (max === 'none' || width < TABLET) return undefined;
  return { width: '100%', maxWidth: max, alignSelf: 'center' } as const;
}
