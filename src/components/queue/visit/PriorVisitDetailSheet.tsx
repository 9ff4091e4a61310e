import { consultationsApi } from '@/core/api/endpoints/consultations';
import { fieldsOf, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { timesIn, useSheetDraft } from '@/ui/sending/useDraft';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import { canAddConsultAddendum } from '../permissions';
import { ConsultAddendaTimeline } from './ConsultAddendaTimeline';
import { sendAddendum } from './sendAddendum';
import { addendaBy, mergeAddendum } from './timeline';
import { readVisitRecord } from './visitRecord';
import { VisitRecordView } from './VisitRecordView';

interface PriorVisitDetailSheetProps {
  visible: boolean;
  consultationId?: string | null;
  onClose: () => void;
  /** By the person's role and permissions unless given. */
  canAddAddendum?: boolean;
  /** Also called when the sheet has been closed meanwhile. */
  onAddendumSaved?: () => void;
}

/** The record of a past visit, read anew at each opening. It can be added to, never changed. */
export const PriorVisitDetailSheet = ({ visible, consultationId, ...sheet }: PriorVisitDetailSheetProps) =>
  visible && !!consultationId && <VisitSheet key={consultationId} id={consultationId} {...sheet} />;

type VisitSheetProps = Omit<PriorVisitDetailSheetProps, 'visible' | 'consultationId'> & { id: string };

function VisitSheet({ id, onClose, canAddAddendum, onAddendumSaved }: VisitSheetProps) {
  const user = useAuthStore((session) => session.user);
  const mayAdd = canAddAddendum ?? canAddConsultAddendum(user?.role, user?.permissions);
  const record = useLoad(id, () => consultationsApi.getClinicalRecord(id).then(readVisitRecord), {
    on: 'open',
    fail: 'Could not load clinical record',
  });
  // None while the editor is closed.
  const [draft, setDraft, sendDraft] = useSheetDraft<string | undefined>(`addendum ${id}`, undefined, (typed = '') =>
    record.data ? timesIn(addendaBy(userIdOf(user), record.data.timeline), typed) : undefined,
  );
  const { run, busy } = useAction();

  const save = () => {
    const content = draft?.trim() ?? '';
    const send = async () => {
      const answer = await sendDraft(() => sendAddendum(id, content));
      onAddendumSaved?.();
      return answer;
    };
    void run('save', send, {
      check: () => !content && 'Enter addendum text',
      ok: 'Timestamped addendum saved',
      fail: 'Could not save addendum',
      then: (answer) => {
        const saved = fieldsOf(answer);
        const author = { authorId: userIdOf(user) ?? '', authorName: text(user?.name) ?? 'Clinician' };
        const sent = saved.content || saved.addendumId ? { ...author, authorRole: user?.role, content } : undefined;
        record.update((visit) => {
          if (!visit) return visit;
          const addendums = mergeAddendum(visit.timeline.addendums, answer, sent);
          return { ...visit, timeline: { ...visit.timeline, addendums } };
        });
      },
      refresh: record.reload,
    });
  };

  const { data: visit, error, loading } = record;
  return (
    <Sheet visible onClose={onClose} title="Prior Visit Clinical Record">
      {loading && <LoadingList count={3} />}
      {!loading && !visit && error && (
        <Notice tone="danger" text={error.message} button={{ label: 'Retry', onPress: () => void record.reload() }} />
      )}
      {visit && (
        <Stack>
          <VisitRecordView visit={visit} />
          <ConsultAddendaTimeline
            consult={visit.timeline}
            canAddAddendum={mayAdd && draft === undefined}
            onAddAddendum={() => setDraft('')}
          />
          {mayAdd && draft !== undefined && (
            <Card title="Add Timestamped Addendum" tone="primary" gap="md">
              <Caption text="Appends an immutable timestamped note to this visit record without altering original notes." />
              <Input
                aria-label="Addendum"
                placeholder="Enter clinical addendum note…"
                multiline
                editable={!busy()}
                value={draft}
                onChangeText={setDraft}
              />
              <Row equal>
                <Button label="Cancel" variant="ghost" disabled={busy()} onPress={() => setDraft(undefined)} />
                <Button label="Save Addendum" loading={busy()} onPress={save} />
              </Row>
            </Card>
          )}
        </Stack>
      )}
    </Sheet>
  );
}
