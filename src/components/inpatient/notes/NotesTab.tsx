import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { Column, Columns } from '@/ui/Columns';
import { TimestampedAddendaCard } from '@/ui/TimestampedAddendaCard';

import { ChartSection } from '../admission/ChartSection';
import { ComposerCard, type ComposerCardProps } from './ComposerCard';
import { NoteCard } from './NoteCard';
import { UnfinishedNote } from './UnfinishedNote';

export function NotesTab(props: ComposerCardProps) {
  const { chart } = props;
  const addAddendum = (content: string) =>
    inpatientApi.addAddendum(chart.hospitalId, chart.admissionId, { content, noteType: 'clinical_addendum' });
  return (
    <Columns>
      <Column>
        {chart.isWritable ? (
          <ComposerCard {...props} />
        ) : (
          <UnfinishedNote composer={props.composer} record={addAddendum} refresh={chart.reload} />
        )}
        <TimestampedAddendaCard
          title="Timestamped Clinical Addenda"
          addendums={chart.admission?.addendums}
          subject={`admission ${chart.admissionId}`}
          onSubmit={addAddendum}
          refresh={chart.reload}
        />
      </Column>
      <Column>
        <ChartSection
          chart={chart}
          of="notes"
          empty={{ emoji: '📝', title: 'No notes yet', description: 'Nursing and clinical notes appear here.' }}
        >
          {chart.notes.map((note, place) => (
            <NoteCard key={note.id ?? place} note={note} />
          ))}
        </ChartSection>
      </Column>
    </Columns>
  );
}
