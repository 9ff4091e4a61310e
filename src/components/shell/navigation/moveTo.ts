import { type Href, router } from 'expo-router';

/** Opens a place with nothing behind it: back leads to no screen of a session or appointment that has ended. */
export function moveTo(href: Href): void {
  if (router.canDismiss()) router.dismissAll();
  router.replace(href);
}
