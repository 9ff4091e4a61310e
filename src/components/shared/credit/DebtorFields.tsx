import { Input } from '@/ui/fields/Input';

import type { Debtor } from './useDebtor';

const WORDS = {
  name: 'Debtor Full Name',
  nameHint: 'Patient / guarantor name',
  phone: 'Debtor Phone Number',
  due: 'Repayment Due Date (optional)',
  dueHint: 'YYYY-MM-DD',
};

interface DebtorFieldsProps {
  debtor: Pick<Debtor, 'bind'>;
  /** Where a desk names the fields in its own way. */
  words?: Partial<typeof WORDS>;
  disabled?: boolean;
}

export function DebtorFields({ debtor: { bind }, words, disabled = false }: DebtorFieldsProps) {
  const { name, nameHint, phone, due, dueHint } = { ...WORDS, ...words };
  const editable = !disabled;
  return (
    <>
      <Input label={name} placeholder={nameHint} autoCapitalize="words" editable={editable} {...bind('customerName')} />
      <Input
        label={phone}
        placeholder="+23480…"
        keyboardType="phone-pad"
        editable={editable}
        {...bind('customerPhone')}
      />
      <Input label={due} placeholder={dueHint} editable={editable} {...bind('dueDate')} />
    </>
  );
}
