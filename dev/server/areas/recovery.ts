import { Refusal, type Area } from '../api';
import { ONE_TIME_CODE, type Account } from '../people';
import { kept, type World } from '../world';

/** Whose phone it is. Two nurses share one, so that each has to say who they are. */
const phones: Record<string, string[]> = {
  '+2348031234567': ['nurse@quenmara.example', 'midwife@quenmara.example'],
  '+2348020000001': ['doctor@quenmara.example'],
};

/** Invited colleagues by the token of their activation link, each good for one use. */
const invited = kept(() => new Map([['activate-nurse', 'nurse@quenmara.example']]));

const accountOf = (email: unknown, { accounts }: World) => accounts.find(({ user }) => user.email === email);

function accountByPhone({ phone, email }: Record<string, unknown>, world: World): Account {
  const emails = (phones[String(phone)] ?? []).filter((one) => !email || one === email);
  if (emails.length > 1) throw new Refusal(409, 'Several accounts use this phone', 'MULTIPLE_ACCOUNTS_FOR_PHONE');
  const account = accountOf(emails[0], world);
  if (!account)
    throw new Refusal(404, 'No account uses this phone. Check the number, or recover by email.', 'NOT_FOUND');
  return account;
}

function reset(account: Account | undefined, { code, newPassword }: Record<string, unknown>) {
  if (!account || code !== ONE_TIME_CODE) throw new Refusal(400, 'That code is wrong or has expired.', 'INVALID_OTP');
  account.password = String(newPassword);
  return {};
}

/** New passwords for people who can't sign in, and the first one of who was invited. */
export const recoveryArea: Area = {
  'POST /auth/forgot-password': ({ body }, world) => {
    if (!accountOf(body.email, world)) throw new Refusal(404, 'No such account', 'NOT_FOUND');
    return {};
  },
  'POST /auth/reset-password/email-otp': ({ body }, world) => reset(accountOf(body.email, world), body),
  'POST /auth/forgot-password/phone-otp': ({ body }, world) => {
    accountByPhone(body, world);
    return { deliveryChannel: body.channel };
  },
  'POST /auth/reset-password/phone-otp': ({ body }, world) => reset(accountByPhone(body, world), body),
  'POST /auth/activate-account': ({ body }, world) => {
    const account = accountOf(invited(world).get(String(body.token)), world);
    if (!account) throw new Refusal(410, 'This activation link has expired or was used already.', 'EXPIRED');
    invited(world).delete(String(body.token));
    account.password = String(body.password);
    return { tokens: world.openSession(account), user: account.user };
  },
};
