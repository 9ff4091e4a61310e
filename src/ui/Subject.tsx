import { createContext, type PropsWithChildren, use } from 'react';

const SubjectName = createContext<string | undefined>(undefined);

/**
 * Around what is about one patient, order or facility: late words of everything within begin with its name, since by
 * then another one may be on show.
 */
export const Subject = ({ name, children }: PropsWithChildren<{ name?: string }>) => (
  <SubjectName value={name}>{children}</SubjectName>
);

export const useSubjectName = (): string | undefined => use(SubjectName);
