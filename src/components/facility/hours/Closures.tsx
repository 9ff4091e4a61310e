import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import type { useFields } from '@/ui/sending/useFields';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { closureFault, type OpeningHours } from './openingHours';
import { RemoveButton } from './RemoveButton';

interface ClosuresProps {
  hours: OpeningHours;
  /** The one that is being typed. */
  form: ReturnType<typeof useFields<'date' | 'reason'>>;
  canEdit: boolean;
  /** Null takes a closure away. */
  onChange: (date: string, reason: string | null) => void;
  onFault: (message: string) => void;
}

export function Closures({ hours, form, canEdit, onChange, onFault }: ClosuresProps) {
  const { closures } = hours;
  const { fields, bind, reset } = form;
  const add = () => {
    const date = fields.date.trim();
    const fault = closureFault(hours, date);
    if (fault) return onFault(fault);
    onChange(date, fields.reason.trim());
    reset();
  };
  return (
    <Stack gap="sm">
      <CardHead title="Holiday closures" caption="Whole days you are closed regardless of the weekly hours." />
      <Caption text={!closures.length && 'No closures listed.'} />
      {closures.map(({ date, reason }) => (
        <Row key={date}>
          <Text grow>{dots(date, reason)}</Text>
          {canEdit && <RemoveButton what={`closure ${date}`} onPress={() => onChange(date, null)} />}
        </Row>
      ))}
      {canEdit && (
        <>
          <Row equal={180}>
            <Input
              label="Date (YYYY-MM-DD)"
              placeholder="2026-12-25"
              keyboardType="numbers-and-punctuation"
              autoCorrect={false}
              maxLength={10}
              {...bind('date')}
            />
            <Input label="Reason (optional)" placeholder="Public holiday" maxLength={120} {...bind('reason')} />
          </Row>
          <SmallButtons buttons={[{ label: '+ Add closure', variant: 'outline', onPress: add }]} />
        </>
      )}
    </Stack>
  );
}
