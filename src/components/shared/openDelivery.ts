import { router } from 'expo-router';

/** A job that came without an id has no screen. */
export function openDelivery(id: string): void {
  if (id) router.push(`/delivery/${encodeURIComponent(id)}`);
}
