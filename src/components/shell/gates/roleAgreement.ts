import { contractsApi } from '@/core/api/endpoints/contracts';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { dots } from '@/core/rules/words';

export interface RoleAgreement {
  title?: string;
  /** To whom it applies, which version it is, and since when it holds. */
  about: string;
  intro?: string;
  sections: { heading?: string; paragraphs: string[] }[];
  acknowledgement?: string;
  /** What a signature says it is for, in the server's own terms. */
  signed: Omit<Parameters<typeof contractsApi.sign>[0], 'signatureData'>;
}

export const NO_AGREEMENT = 'Could not load your agreement';

/** The agreement of the signed-in person's role. */
export async function loadRoleAgreement(): Promise<RoleAgreement> {
  const answer = fieldsOf(await contractsApi.myAgreement());
  // Nobody is asked to sign a blank page.
  if (!Array.isArray(answer.sections)) throw new Error(NO_AGREEMENT);

  const title = text(answer.title);
  const version = code(answer.version);
  const effective = text(answer.effective);
  return {
    title,
    about: dots(text(answer.audience), version && `Version ${version}`, effective && `Effective ${effective}`),
    intro: text(answer.intro),
    sections: answer.sections.map(fieldsOf).map(({ heading, body }) => ({
      heading: text(heading),
      paragraphs: listOf(body).flatMap((paragraph) => text(paragraph) ?? []),
    })),
    acknowledgement: text(answer.acknowledgement),
    signed: {
      agreementKey: text(answer.agreementKey),
      agreementVersion: version,
      agreementTitle: title,
      corpusVersion: code(answer.corpusVersion),
    },
  };
}

const code = (value: unknown) => (typeof value === 'number' ? value : text(value));
