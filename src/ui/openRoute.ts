import { type Href, router } from 'expo-router';

/**
 * Opens a screen that is known only by its address. A tab that is pushed from a screen above the tabs would come with
 * another copy of all of them: the way back to it closes what lies on top.
 */
export function openRoute(route: Href): void {
  if (String(route).startsWith('/(tabs)')) router.dismissTo(route);
  else router.push(route);
}
