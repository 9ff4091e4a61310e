export const MAX_PASSWORD_LENGTH = 128;

export interface PasswordRule {
  key: string;
  label: string;
  test: (password: string) => boolean;
}

export const PASSWORD_RULES: readonly PasswordRule[] = [
  {
    key: 'length',
    label: `10–${MAX_PASSWORD_LENGTH} characters`,
    test: (password) => password.length >= 10 && password.length <= MAX_PASSWORD_LENGTH,
  },
  { key: 'uppercase', label: 'One uppercase letter', test: (password) => /[A-Z]/.test(password) },
  { key: 'number', label: 'One number', test: (password) => /\d/.test(password) },
  { key: 'special', label: 'One special character', test: (password) => /[^A-Za-z0-9]/.test(password) },
];

export interface PasswordRuleCheck extends PasswordRule {
  met: boolean;
}

export const passwordChecklist = (password: string): PasswordRuleCheck[] =>
  PASSWORD_RULES.map((rule) => ({ ...rule, met: rule.test(password) }));

export const isPasswordValid = (password: unknown): boolean =>
  typeof password === 'string' && PASSWORD_RULES.every((rule) => rule.test(password));
