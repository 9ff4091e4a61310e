import { text, type Loose } from '@/core/base/readers';
import { timeOf } from '@/core/rules/answers';
import { dots, firstStr, titleCase, toDisplayText } from '@/core/rules/words';
import { isBy, type SessionUser } from '@/core/session/sessionUser';

export type AdmissionNote = ReturnType<typeof readNote>;

export function readNote(note: Loose) {
  const [content, findings, plan] = [note.content, note.findings, note.plan].map(toDisplayText);
  const isCentralReview = Boolean(
    note.isQuenmaraCentral ||
    note.teleCoverage ||
    note.type === 'central_review' ||
    note.reviewType === 'central_tele_review',
  );
  return {
    id: firstStr(note.id, note.noteId),
    author: dots(text(note.authorName) ?? 'Staff', titleCase(note.authorRole)),
    authorId: firstStr(note.authorId),
    authorName: text(note.authorName),
    at: timeOf(note.createdAt),
    body: text(content, findings, plan, toDisplayText(note.soap), toDisplayText(note.sbar)),
    // What stands in as the body isn't said again. A round has no content, and its plan must still be read.
    findings: text(content) && findings,
    plan: text(content, findings) && plan,
    isCentralReview,
    recommendations: isCentralReview ? text(note.recommendations) : undefined,
  };
}

/** A colleague's equal note says nothing about whether one's own has arrived. */
export const notesBy = (user: SessionUser | null, notes?: AdmissionNote[]) => notes?.filter((note) => isBy(user, note));
