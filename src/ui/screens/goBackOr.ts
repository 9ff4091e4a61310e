import { type Href, router } from 'expo-router';

/** Back where there is somewhere to go back to; else the fallback takes the screen's place. */
export function goBackOr(fallback: Href): void {
  if (router.canGoBack()) router.back();
  else router.replace(fallback);
}
