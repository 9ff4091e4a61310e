import { type Href, router } from 'expo-router';

/**
 * Opens a screen that is known only by its address. A tab that is pushed from a screen above the tabs would come with
 * another copy of all of them: the way back to it closes what lies on top.
 */
export function openRoute(route: Href): void {
  // With nothing on top of the tabs there is no way back to take: it would lead nowhere.
  if (String(route).startsWith('/(tabs)') && router.canDismiss()) router.dismissTo(route);
  else router.push(route);
}
