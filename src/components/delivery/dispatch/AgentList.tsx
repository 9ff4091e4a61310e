import { Avatar } from '@/ui/Avatar';
import { Card } from '@/ui/Card';
import { ListRow } from '@/ui/lists/ListRow';
import { Section } from '@/ui/Section';
import { StatusBadge } from '@/ui/StatusBadge';

import type { DeliveryAgent } from './board';

export const AgentList = ({ agents }: { agents: DeliveryAgent[] }) => (
  <Section title="Available Agents">
    <Card rows>
      {agents.map(({ id, name, online, activeLoad }) => (
        <ListRow
          key={id}
          left={<Avatar name={name} tone={online ? 'accent' : 'neutral'} />}
          title={name}
          subtitle={`${online ? '🟢 Online' : '⚫ Offline'} · ${activeLoad} active`}
          right={<StatusBadge label={online ? 'Available' : 'Offline'} tone={online ? 'success' : 'neutral'} />}
        />
      ))}
    </Card>
  </Section>
);
