/** What a patient's, a wristband's, a specimen's or a prescription's code holds. Here it spells what it stands for. */
import { Refusal } from '../api';

type Purpose = 'patient' | 'wristband' | 'specimen' | 'prescription';

export const tokenFor = (purpose: Purpose, id: string): string =>
  `QNMP1.${purpose.padEnd(32, '_')}.${id.padEnd(43, '_')}`;

/** The id in a token; one that was made for something else is refused. */
export function idInToken(purpose: Purpose, token: unknown): string {
  const [, made, id = ''] = String(token)
    .split('.')
    .map((part) => part.replace(/_+$/, ''));
  if (made !== purpose) throw new Refusal(400, 'This code was issued for another purpose', 'wrong_purpose');
  return id;
}
