import { useState } from 'react';

import { supportApi } from '@/core/api/endpoints/support';
import type { ReadResult } from '@/core/data/useReading';
import { dots } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf, type SessionUser } from '@/core/session/sessionUser';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListState } from '@/ui/lists/ListState';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Marks } from '@/ui/Marks';
import { Row } from '@/ui/Row';
import { ReasonSheet } from '@/ui/sheets/ReasonSheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { SupportAgent } from './agents';
import { supportTone } from './tickets';

const mayRevoke = (user: SessionUser | null) =>
  ['super_admin', 'cto'].includes(user?.role?.toLowerCase() ?? '') || user?.isCtoPrincipal === true;

/** How well each of the support staff is secured, and the way to lock one out at once. */
export function StaffAccess({ of: agents, refresh }: { of: ReadResult<SupportAgent[]>; refresh: () => unknown }) {
  const user = useAuthStore((session) => session.user);
  const [revoking, setRevoking] = useState<SupportAgent>();
  return (
    <>
      <ListState of={agents} isEmpty={!agents.data?.length} empty={{ emoji: '👥', title: 'No support staff' }}>
        <Row equal={340} gap="md">
          {agents.data?.map((agent) => (
            <Card key={agent.id} gap="sm">
              <CardHead
                title={dots(agent.name, agent.isFoundingTeam && 'Founding Team')}
                caption={dots(agent.email, `Role: ${agent.role}`, `Active tickets: ${agent.activeTickets}`)}
              >
                <StatusBadge status={agent.status} tone={supportTone(agent.status)} />
              </CardHead>
              <Marks
                marks={[
                  agent.mfaEnrolled ? ['MFA Enrolled', 'success'] : ['MFA Missing', 'danger'],
                  [`Passkeys: ${agent.passkeyCount}`, agent.passkeyCount ? 'info' : 'warning'],
                ]}
              />
              {mayRevoke(user) && agent.id !== userIdOf(user) && (
                <SmallButtons
                  buttons={[{ label: 'Revoke Remote Access', variant: 'danger', onPress: () => setRevoking(agent) }]}
                />
              )}
            </Card>
          ))}
        </Row>
      </ListState>
      {revoking && (
        <ReasonSheet
          visible
          thing={`revocation ${revoking.id}`}
          title="Immediate Remote Access Revocation"
          above={
            <Text tone="danger">{`Suspends ${revoking.name}, revokes active JWTs, passkeys, and push tokens immediately.`}</Text>
          }
          label="Mandatory Audit Reason"
          placeholder="e.g. Offboarding / suspected compromise..."
          min={5}
          missing="Enter a clear security reason (at least 5 characters)."
          submit="Revoke All Access Immediately"
          submitVariant="danger"
          send={(reason) => supportApi.revokeRemoteAccess(revoking.id, reason)}
          ok={`Access immediately revoked for ${revoking.name}.`}
          refresh={refresh}
          onClose={() => setRevoking(undefined)}
        />
      )}
    </>
  );
}
