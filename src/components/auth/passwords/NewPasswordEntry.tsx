import { isPasswordValid } from '@/core/rules/password';

import { CodeField } from '../CodeField';
import { PasswordChecklist } from './PasswordChecklist';
import { PasswordField } from './PasswordField';

interface NewPasswordEntryProps {
  codeLabel: string;
  code: string;
  password: string;
  set: (field: 'code' | 'password', text: string) => void;
}

/** The code that was sent, and the password that it pays for. */
export const NewPasswordEntry = ({ codeLabel, code, password, set }: NewPasswordEntryProps) => (
  <>
    <CodeField label={codeLabel} placeholder="123456" value={code} onChange={(typed) => set('code', typed)} />
    <PasswordField
      label="New password"
      isNew
      shown={false}
      value={password}
      onChangeText={(typed) => set('password', typed)}
    />
    <PasswordChecklist password={password} unmet="•" />
  </>
);

/** What is still wrong with them, if anything. */
export function checkNewPassword({ code, password }: { code: string; password: string }, noCode: string) {
  if (code.length < 4) return noCode;
  return !isPasswordValid(password) && 'Choose a stronger password meeting all rules';
}
