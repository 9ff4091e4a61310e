import { practiceOnboardingApi } from '@/core/api/endpoints/practiceSetup';
import { fieldsOf } from '@/core/base/readers';
import { rowsOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

export const AGREEMENT_TITLE = 'The Independent Practice Agreement';

export interface PracticeAgreement {
  title: string;
  version: string;
  sections: { heading?: string; body?: string }[];
}

/** Nothing when the answer names no version: a signature is given for one. */
export async function loadAgreement(): Promise<PracticeAgreement | null> {
  const agreement = fieldsOf(await practiceOnboardingApi.agreement());
  const version = firstStr(agreement.version);
  const sections = rowsOf(agreement.sections, (one) => ({
    heading: firstStr(one.heading),
    body: firstStr(one.body),
  }));
  return version ? { title: firstStr(agreement.title) ?? AGREEMENT_TITLE, version, sections } : null;
}
