import { type Href, router } from 'expo-router';

import { Button, type ButtonVariant } from '@/ui/Button';

/** Goes on to a screen that takes this one's place. */
export const GoTo = ({ label, href, variant }: { label: string; href: Href; variant?: ButtonVariant }) => (
  <Button label={label} variant={variant} onPress={() => router.replace(href)} />
);
