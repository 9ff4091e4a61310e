import type { ReactNode } from 'react';

import { patientNameOf, type LabOrder } from '@/core/rules/lab/labOrder';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';

/** Whose order a sheet is about, since it covers the card that opened it. Names the tube unless given other lines. */
export const PatientCard = ({ order, children }: { order: LabOrder; children?: ReactNode }) => (
  <Card title={patientNameOf(order)} gap="xs" sunken>
    {children ?? <Caption text={tubeOf(order)} />}
  </Card>
);

const tubeOf = ({ id, drawnTubeCode, accession }: LabOrder) =>
  dots(drawnTubeCode && `Tube: ${drawnTubeCode}`, accession ? `Accession: ${accession}` : `Order: ${id}`);
