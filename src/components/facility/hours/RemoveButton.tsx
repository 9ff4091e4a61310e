import { Button } from '@/ui/Button';

/** `what` is heard after "Remove", where a card has many of them. */
export const RemoveButton = ({ what, onPress }: { what: string; onPress: () => void }) => (
  <Button
    label="Remove"
    accessibilityLabel={`Remove ${what}`}
    variant="dangerGhost"
    size="sm"
    fullWidth={false}
    onPress={onPress}
  />
);
