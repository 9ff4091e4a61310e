import { useAuthStore } from '@/core/session/authStore';
import { Card } from '@/ui/Card';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { openWeb, webHomeForRole, webUrl } from '../navigation/openWeb';

export interface WebHandoffCardProps {
  title?: string;
  description: string;
  /** On the web dashboard; the home of the person's role unless given. */
  path?: string;
  actionLabel?: string;
}

/** Says that a task goes on at the web dashboard, and opens it there. */
export function WebHandoffCard(props: WebHandoffCardProps) {
  const { title = 'More on the web dashboard', description, path, actionLabel = 'Open web dashboard' } = props;
  const role = useAuthStore(({ user }) => user?.role);
  const address = path ? webUrl(path) : webHomeForRole(role);

  const goOn = async () => {
    if (!(await openWeb(address))) toast.error(`Open ${address} in your browser to continue.`);
  };
  return (
    <Card sunken title={title}>
      <Text muted>{description}</Text>
      <SmallButtons variant="outline" buttons={[{ label: actionLabel, onPress: () => void goOn() }]} />
      <Text variant="caption" muted selectable>
        {address}
      </Text>
    </Card>
  );
}
