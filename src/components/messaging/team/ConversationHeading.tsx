import { staffDirectoryApi } from '@/core/api/endpoints/messaging';
import { useLoad } from '@/core/data/useLoad';
import { Avatar } from '@/ui/Avatar';
import { Caption } from '@/ui/Caption';
import { Dot } from '@/ui/Dot';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { directionOf, type StaffConversation, titleOf } from './conversation';
import { OFFLINE, readDirectory } from './directory';
import { reviewOf } from './moderation';

/** Whom the conversation is with, or what it asks. */
export const ConversationHeading = ({ of }: { of: StaffConversation }) =>
  of.isRequest ? <RequestHeading request={of} /> : <ColleagueHeading chat={of} />;

function ColleagueHeading({ chat: { facilityId = '', colleague } }: { chat: StaffConversation }) {
  const { data: staff } = useLoad(
    facilityId && colleague.id ? `${facilityId} ${colleague.id}` : null,
    async () => readDirectory(await staffDirectoryApi.getFacilityStaff(facilityId)),
    { on: 'open' },
  );
  // One that could not be read isn't "offline".
  const presence = staff && (staff.find(({ id }) => id === colleague.id)?.presence ?? OFFLINE);
  return (
    <>
      <Avatar name={colleague.name} size={42} />
      <Stack gap="none" grow>
        <Text variant="heading" role="heading" numberOfLines={2}>
          {colleague.name}
        </Text>
        <Row gap="xs" wrap>
          <Caption text={colleague.role} />
          {presence && (
            <>
              <Dot tone={presence.tone} />
              <Caption tone={presence.tone} text={presence.label} />
            </>
          )}
        </Row>
      </Stack>
    </>
  );
}

function RequestHeading({ request }: { request: StaffConversation }) {
  const { tone, label, longLabel = label } = reviewOf(request);
  return (
    <Stack gap="xs" grow>
      <Text variant="heading" role="heading" numberOfLines={2}>
        {titleOf(request)}
      </Text>
      <Row wrap>
        <StatusBadge label={longLabel} tone={tone} />
        <Caption text={`${request.category} • ${directionOf(request)}`} />
      </Row>
    </Stack>
  );
}
