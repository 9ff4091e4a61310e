import { useState } from 'react';

import { useFields } from '@/ui/sending/useFields';

import { BLANK, type FieldErrors, type FieldName, type Typed } from './registration';

export type RegistrationForm = ReturnType<typeof useRegistrationForm>;

/** What is typed into the registration, each field with what was wrong with it until it is changed. */
export function useRegistrationForm(known: Partial<Typed>) {
  const { fields: typed, set } = useFields({ ...BLANK, ...known });
  const [errors, setErrors] = useState<FieldErrors>({});
  /** `settled`: the field whose fault may be none any more. */
  const change = (field: FieldName, settled: FieldName) => (text: string) => {
    set(field, text);
    setErrors((now) => ({ ...now, [settled]: undefined }));
  };
  return {
    typed,
    setErrors,
    bind: (field: FieldName) => ({ value: typed[field], error: errors[field], onChangeText: change(field, field) }),
    bindChoice: (field: FieldName, settled = field) => ({ value: typed[field], onChange: change(field, settled) }),
  };
}
