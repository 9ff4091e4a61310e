import { practiceApi } from '@/core/api/endpoints/practice';
import { timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { haptic } from '@/ui/haptic';
import { Rows } from '@/ui/lists/Rows';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { useAction } from '@/ui/sending/useAction';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import type { PracticeInvite } from './invites';

interface InviteLinksProps {
  practiceId: string;
  links: PracticeInvite[];
  refresh: () => unknown;
}

/** The practice's links, of which those that still work can be revoked. */
export function InviteLinks({ practiceId, links, refresh }: InviteLinksProps) {
  const { row: chosen, open, close } = useOpenRow(links);
  const { run, busy } = useAction({ exclusive: true });
  const now = useNow(60_000);

  const ask = (id: string) => {
    haptic.select();
    open(id);
  };
  const revoke = (id: string) =>
    run(id, () => practiceApi.revokeInvite(practiceId, id), {
      offline: 'You are offline. Reconnect to revoke this link — nothing has changed.',
      ok: 'Invite link revoked',
      fail: 'Could not revoke this invite',
      buzz: 'success',
      refresh,
      then: close,
    });

  return (
    <>
      <Rows>
        {links.map(({ id, label, uses, expiry, createdAt, usable, revoked }, place) => (
          <Card key={id || place} gap="sm">
            <CardHead
              title={label}
              caption={[dots(`${uses} used`, expiry && `expires ${expiry}`), ageOf({ createdAt }, now)]}
            >
              <StatusBadge
                status={usable ? 'active' : 'expired'}
                label={usable ? 'Usable' : revoked ? 'Revoked' : 'Not usable'}
              />
            </CardHead>
            <SmallButtons
              variant="outline"
              disabled={busy()}
              buttons={[usable && !!id && { label: 'Revoke this link', loading: busy(id), onPress: () => ask(id) }]}
            />
          </Card>
        ))}
      </Rows>
      <ConfirmSheet
        visible={!!chosen?.usable}
        title="Revoke this invite link?"
        text="Anyone who still has this link will no longer be able to join your practice with it."
        verb="Revoke link"
        cancel="Keep it"
        danger
        busy={busy()}
        onConfirm={() => chosen && revoke(chosen.id)}
        onClose={close}
      >
        {chosen && <CardHead title={chosen.label} caption={ageOf(chosen, now)} />}
        <Caption text="Patients who already joined stay on your panel." />
      </ConfirmSheet>
    </>
  );
}

const ageOf = ({ createdAt }: Pick<PracticeInvite, 'createdAt'>, now: number) =>
  !!createdAt && `Created ${timeAgo(createdAt, now)}`;
