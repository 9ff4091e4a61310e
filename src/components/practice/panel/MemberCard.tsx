import { router } from 'expo-router';

import { scopeBadge } from '@/components/shell/access/usePracticeAccess';
import { timeAgo } from '@/core/rules/time';
import { dots, plural } from '@/core/rules/words';
import { Avatar } from '@/ui/Avatar';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import type { PanelMember } from './panelPage';

export function MemberCard({ member }: { member: PanelMember }) {
  const { patientId, name, status = 'active', recordScope, outstandingResults, consultCount } = member;
  const now = useNow(60_000);
  const [seen, joined] = [timeAgo(member.lastConsultAt, now), timeAgo(member.joinedAt, now)];
  const since = seen ? `Last seen ${seen}` : joined ? `Joined ${joined}` : '—';
  return (
    <Card onPress={patientId ? () => router.push(`/practice/patient/${encodeURIComponent(patientId)}`) : undefined}>
      <Row align="start" gap="md">
        <Avatar name={name} />
        <Stack gap="xs" grow>
          <CardHead title={name}>{status !== 'active' && <StatusBadge status={status} />}</CardHead>
          <Row wrap gap="xs">
            <StatusBadge {...scopeBadge(recordScope)} />
            {outstandingResults > 0 && (
              <StatusBadge label={`${plural(outstandingResults, 'result')} to sign off`} tone="urgent" />
            )}
          </Row>
          <Caption text={dots(since, consultCount > 0 && plural(consultCount, 'visit'))} />
        </Stack>
      </Row>
    </Card>
  );
}
