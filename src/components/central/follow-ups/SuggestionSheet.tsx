import { followUpAdminApi } from '@/core/api/endpoints/followUps';
import { localDateKey } from '@/core/rules/days';
import { readDay, UNREADABLE, valueOf } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { Section } from '@/ui/Section';
import { useAction } from '@/ui/sending/useAction';
import { compact, useFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import type { FollowUpSuggestion } from './suggestions';

interface SuggestionSheetProps {
  suggestion: FollowUpSuggestion;
  refresh: () => unknown;
  onDecided: () => void;
  onClose: () => void;
}

export function SuggestionSheet({ suggestion, refresh, onDecided, onClose }: SuggestionSheetProps) {
  const { id, patientName, isReferral, reason, detail } = suggestion;
  const { fields, bind } = useFields({ date: '', specialty: suggestion.specialty, toFacilityId: '' });
  const { specialty, toFacilityId } = fields;
  const date = readDay(fields.date);
  const today = localDateKey();
  const { run, busy } = useAction({ exclusive: true });
  const isLocked = busy();

  const decides = (label: string, ok: string, send: () => Promise<unknown>, check?: () => string | false) => ({
    label,
    loading: busy(label),
    disabled: busy(),
    onPress: () =>
      run(label, send, {
        check,
        about: patientName,
        ok,
        fail: 'Action failed',
        buzz: 'success',
        then: onDecided,
        refresh,
      }),
  });

  return (
    <Sheet
      visible
      title={isReferral ? 'Referral suggestion' : 'Follow-up suggestion'}
      locked={isLocked}
      onClose={onClose}
    >
      <Stack gap="base">
        <CardHead title={reason || 'Suggested next step'} caption={[patientName, detail]} />
        <Section title="Book appointment">
          <Input label="Date (optional, e.g. 2026-08-01)" autoCapitalize="none" {...bind('date')} />
          <Button
            {...decides(
              'Confirm & book',
              'Appointment booked',
              () => followUpAdminApi.confirmBook(id, compact({ date: valueOf(date) })),
              () =>
                (date === UNREADABLE && 'Enter the date as YYYY-MM-DD, such as 2026-08-01.') ||
                ((valueOf(date) ?? today) < today && 'That day is over. Choose today or a later one.'),
            )}
          />
        </Section>
        <Section title="Or refer out">
          <Input label="Specialty" placeholder="Cardiology" {...bind('specialty')} />
          <Input label="Destination facility ID (optional)" autoCapitalize="none" {...bind('toFacilityId')} />
          <Button
            variant="outline"
            {...decides('Confirm & refer', 'Referral created', () =>
              followUpAdminApi.confirmReferral(id, compact({ specialty, toFacilityId })),
            )}
          />
        </Section>
        <Button
          variant="ghost"
          {...decides('Dismiss suggestion', 'Suggestion dismissed', () => followUpAdminApi.dismiss(id))}
        />
        <Caption text="Booking creates a scheduled appointment; referral opens a referral to the chosen facility/specialty." />
      </Stack>
    </Sheet>
  );
}
