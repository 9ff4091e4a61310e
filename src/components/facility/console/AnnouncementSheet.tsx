import { facilityAdminApi } from '@/core/api/endpoints/facilityAdmin';
import { fieldsOf } from '@/core/base/readers';
import { figureOf } from '@/core/rules/answers';
import { FormSheet } from '@/ui/sheets/FormSheet';

interface AnnouncementSheetProps {
  visible: boolean;
  facilityId: string;
  onClose: () => void;
}

export const AnnouncementSheet = ({ facilityId, ...sheet }: AnnouncementSheetProps) => (
  <FormSheet
    {...sheet}
    draft={`announcement ${facilityId}`}
    title="Message my staff"
    fields={[
      { name: 'title', label: 'Title', placeholder: 'Short headline' },
      { name: 'body', label: 'Message', placeholder: 'What should your team know?', multiline: true },
    ]}
    check={({ title, body }) => !(title.trim() && body.trim()) && 'Title and message are required'}
    submit="Send to my facility"
    send={({ title, body }) =>
      facilityAdminApi.broadcast({ title: title.trim(), body: body.trim(), targetFacilityId: facilityId })
    }
    ok={(answer) => `Sent to ${figureOf(fieldsOf(answer).recipientCount) ?? 0} staff`}
    fail="Could not send announcement"
    buzz="success"
  />
);
