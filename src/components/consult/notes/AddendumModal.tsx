import { useStore } from 'zustand';

import { sendAddendum } from '@/components/queue/visit/sendAddendum';
import { addendaBy, type ConsultAddendum, mergeAddendum } from '@/components/queue/visit/timeline';
import { listOf, type Loose } from '@/core/base/readers';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { useAttempt } from '@/ui/sending/useAttempt';
import { timesIn } from '@/ui/sending/useDraft';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';

import { type ConsultationRecord, readConsultation } from '../workspace/consultation';
import { withAddendum } from '../workspace/draft';
import type { Clinician } from '../workspace/useClinician';
import type { ConsultRecords } from '../workspace/useConsultRecords';

interface AddendumModalProps extends Pick<ConsultRecords, 'draft' | 'change' | 'loadConsult'> {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  consult: ConsultationRecord;
  author: Clinician;
}

/** The one way to add to a record that is locked. What is typed waits here while the sheet is closed. */
export function AddendumModal(props: AddendumModalProps) {
  const { visible, onClose, consultationId, consult, author, draft, change, loadConsult } = props;
  const text = useStore(draft, (now) => now.addendum);
  const { run, busy } = useAction();
  const content = text.trim();

  const attempt = useAttempt<string>(
    `addendum ${consultationId}`,
    (sent) => timesIn(addendaBy(author.id, consult.raw), sent),
    (sent) => draft.setState(withAddendum(sent)),
  );
  const send = async () => {
    const answer = await attempt.send(content, () => sendAddendum(consultationId, content));
    draft.setState(withAddendum(content));
    return answer;
  };
  const saveAddendum = () =>
    run('addendum', send, {
      check: () => !content && 'Enter addendum text',
      ok: 'Addendum added',
      fail: 'Could not add addendum',
      refresh: loadConsult,
      then: (answer) => {
        const sent = { authorId: author.id, authorName: author.name ?? 'Clinician', authorRole: author.role, content };
        change(({ raw }) => readConsultation(mergeConsultAddendum(raw, answer, sent)));
        onClose();
      },
    });

  return (
    <ConfirmSheet
      visible={visible}
      title="Add Timestamped Addendum"
      text="Append a timestamped note to this completed consultation. The original notes remain locked and unchanged."
      verb="Save Addendum"
      busy={busy()}
      onConfirm={saveAddendum}
      onClose={onClose}
    >
      <Input
        placeholder="Enter addendum note…"
        multiline
        editable={!busy()}
        inputStyle={{ minHeight: 120 }}
        value={text}
        onChangeText={(addendum) => draft.setState({ addendum })}
      />
    </ConfirmSheet>
  );
}

type Sent = Pick<ConsultAddendum, 'authorId' | 'authorName' | 'authorRole' | 'content'>;

const mergeConsultAddendum = (consult: Loose, answer: unknown, sent: Sent): Loose => ({
  ...consult,
  addendums: mergeAddendum(listOf(consult.addendums), answer, sent),
});
