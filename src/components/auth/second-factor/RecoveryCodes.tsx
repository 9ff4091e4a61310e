import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';

/** To be written down: the server shows them once, and the app keeps none. */
export const RecoveryCodes = ({ codes }: { codes: string[] }) => (
  <Card sunken gap="sm" accessibilityRole="list">
    {codes.map((code) => (
      <Text key={code} role="listitem" center strong>
        {code}
      </Text>
    ))}
  </Card>
);
