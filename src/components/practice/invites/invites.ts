import { practiceApi } from '@/core/api/endpoints/practice';
import { fieldsOf, text } from '@/core/base/readers';
import { countOf, timeOf } from '@/core/rules/answers';
import { formatDateTime } from '@/core/rules/time';
import { firstStr } from '@/core/rules/words';

import { pageOf } from '../pageOf';

export const CHANNELS = [
  { value: 'whatsapp', label: 'WhatsApp' },
  { value: 'sms', label: 'SMS' },
  { value: 'link', label: 'Link' },
  { value: 'qr', label: 'QR code' },
];

/** One link of the practice. Its address is no part of it: the server tells that once, on making it. */
export type PracticeInvite = ReturnType<typeof readInvite>;

export function readInvite(answer: unknown) {
  const invite = fieldsOf(answer);
  return {
    id: firstStr(invite.inviteId) ?? '',
    label: text(invite.label) ?? CHANNELS.find(({ value }) => value === invite.channelHint)?.label ?? 'Invite link',
    uses: `${countOf(invite.usedCount)}/${firstStr(invite.maxUses) ?? '—'}`,
    expiry: formatDateTime(invite.expiresAt),
    createdAt: timeOf(invite.createdAt),
    usable: invite.usable === true,
    revoked: invite.revoked === true,
  };
}

export const loadInvites = async (practiceId: string): Promise<PracticeInvite[]> =>
  pageOf(await practiceApi.invites(practiceId, { limit: 50 })).map(readInvite);

export async function loadFunnel(practiceId: string) {
  const { sent, opened, joined, converted } = fieldsOf((await practiceApi.inviteFunnel(practiceId)).data);
  return { sent: countOf(sent), opened: countOf(opened), joined: countOf(joined), converted: countOf(converted) };
}
