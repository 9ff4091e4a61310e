import { screen } from '@testing-library/react-native';

import { type } from '../../../../dev/test/app';
import { bodiesOf, redraw, said, showSheet, tap } from '../../../../dev/test/sheet';
import type { StagedRadiologyReferral } from '../imaging/radiologyOrder';
import { clinicalSafety, NO_SAFETY_ANSWERS } from '../imaging/safety';
import { buildHandoff } from './handoff';
import { HandoffSheet } from './HandoffSheet';
import { NO_IMAGING } from './imagingPart';
import { VisitWrapUpSheet } from './VisitWrapUpSheet';
import type { WrapUpProps } from './wrapUp';

const COMPLETE = 'POST /consultations/con-6/complete';

test.each<[Parameters<typeof buildHandoff>[0], object]>([
  [{}, { endOnly: true }],
  [{ pharmacy: {} }, { pharmacy: {} }],
  [
    { pharmacy: { channel: 'open_partner_network', pharmacyId: 'a' } },
    { pharmacy: { routingChannel: 'open_partner_network' } },
  ],
  [{ radiology: NO_IMAGING }, {}],
])('the choices %j hand off %j', (choices, handoff) => {
  expect(buildHandoff(choices)).toEqual(handoff);
});

describe('the full handoff', () => {
  const host = {
    visible: true,
    consultationId: 'con-6',
    hasPrescription: false,
    finalWords: async () => ({ diagnosis: 'Malaria ' }),
    onClose: jest.fn(),
    onCompleted: jest.fn(),
  };

  test('a part that would be left out stops the completion', async () => {
    const server = await showSheet(<HandoffSheet {...host} />);
    for (const [part, refusal] of [
      ['Send to lab', 'at least one lab test'],
      ['Send to radiology', 'at least one imaging study'],
      ['Refer to Network', 'a specialty, a reason or a facility'],
    ] as const) {
      await tap(part, 'switch');
      await tap('Complete & hand off');
      expect(said()).toMatch(refusal);
      await tap(part, 'switch');
    }
    await tap('Complete & end');
    expect(bodiesOf(server, COMPLETE)).toEqual([{ diagnosis: 'Malaria', handoff: { endOnly: true } }]);
  });

  test('what was typed stays when orders come, is sent, and goes with its sheet', async () => {
    const server = await showSheet(<HandoffSheet {...host} />);
    await tap('Send to lab', 'switch');
    type('Test names (comma-separated)', 'FBC, Widal');
    await redraw(<HandoffSheet {...host} hasLabOrders />);
    screen.getByDisplayValue('FBC, Widal');
    screen.getByText(/already has lab order/);

    await tap('Send to radiology', 'switch');
    type('Studies (comma-separated)', 'Chest PA');
    await tap('Refer to Network', 'switch');
    type('Specialty / Focus', 'Cardiology');
    await tap('Complete & hand off');
    expect(bodiesOf(server, COMPLETE)).toEqual([
      {
        diagnosis: 'Malaria',
        handoff: {
          lab: { tests: [{ name: 'FBC' }, { name: 'Widal' }], priority: 'routine' },
          radiology: expect.objectContaining({ studies: [{ name: 'Chest PA', modality: 'xray' }] }),
          referral: { specialty: 'Cardiology', urgency: 'routine' },
        },
      },
    ]);
    await tap('Send to lab', 'switch');
    await redraw(<HandoffSheet {...host} visible={false} />);
    await redraw(<HandoffSheet {...host} />);
    screen.getByRole('button', { name: 'Complete & end' });
  });

  test('a completion without an answer is there again with the pharmacy that it went to', async () => {
    const server = await showSheet(<HandoffSheet {...host} hasPrescription />);
    await tap(/Open Partner Network/, 'radio');
    const mend = server.lose(COMPLETE);
    await tap('Complete & hand off');
    mend();
    await redraw(<HandoffSheet {...host} hasPrescription visible={false} />);
    await redraw(<HandoffSheet {...host} hasPrescription />);
    await tap('Complete & hand off');
    const handoff = { pharmacy: { routingChannel: 'open_partner_network' } };
    expect(bodiesOf(server, COMPLETE)).toMatchObject([{ handoff }, { handoff }]);
  });

  test('direct routing leaves a medicine store for a pharmacy, and a staged order goes with its prices', async () => {
    const staged: StagedRadiologyReferral = {
      centerId: 'fac-6',
      studies: [{ studyId: 'study-9', name: 'CT Head', studyName: 'CT Head', modality: 'CT', price: 45000 }],
      priority: 'stat',
      clinicalIndication: 'Stroke?',
      contrastRequired: true,
      clinicalSafety: clinicalSafety({
        ...NO_SAFETY_ANSWERS,
        contrastAllergy: true,
        renalImpairment: true,
        egfr: '38',
      }),
    };
    const server = await showSheet(
      <HandoffSheet {...host} hasPrescription defaultPharmacyId="fac-4" stagedRadiologyOrder={staged} />,
    );
    await tap('Direct to Pharmacy', 'radio');
    type('Creatinine (mg/dL)', 'high');
    await tap('Complete & hand off');
    expect(said()).toBe('Serum creatinine must be a valid number');
    type('Creatinine (mg/dL)', '1.9');
    await tap('Complete & hand off');

    expect(bodiesOf(server, COMPLETE).map(({ handoff }) => handoff)).toEqual([
      {
        pharmacy: { routingChannel: 'direct_to_pharmacy', pharmacyId: 'fac-3' },
        radiology: {
          radiologyCenterId: 'fac-6',
          studies: [{ studyId: 'study-9', name: 'CT Head', modality: 'CT', price: 45000 }],
          priority: 'stat',
          contrastRequired: true,
          allergies: ['Contrast allergy'],
          pregnancyStatus: 'unknown',
          clinicalSafety: { ...staged.clinicalSafety, serumCreatinineMgDl: 1.9 },
          notes: 'Renal impairment flagged; eGFR: 38; Creatinine: 1.9 mg/dL',
          clinicalIndication: 'Stroke?',
        },
      },
    ]);
    expect(server.faults).toEqual([]);
  });
});

test('the wrap-up confirms no note whose save failed, and completes all the same', async () => {
  const visit: WrapUpProps = {
    visible: true,
    consultationId: 'con-6',
    patientName: 'Nneka O.',
    canDx: true,
    canRx: true,
    isNurseView: false,
    diagnosis: 'Malaria',
    clinicalNote: 'Fever for two days',
    savingDx: false,
    rxCount: 0,
    labCount: 1,
    poctCount: 0,
    hasPrescription: false,
    hasLabOrders: true,
    onSaveDiagnosis: async () => false,
    finalWords: async () => ({ diagnosis: 'Malaria', note: 'Fever for two days' }),
    onClose: jest.fn(),
    setDiagnosis: jest.fn(),
    setClinicalNote: jest.fn(),
    onOpenPrescribe: jest.fn(),
    onOpenLabOrder: jest.fn(),
    onOpenPoctOrder: jest.fn(),
    onOpenFullHandoff: jest.fn(),
    onCompleted: jest.fn(),
    onProceedNextCase: jest.fn(),
  };
  const server = await showSheet(<VisitWrapUpSheet {...visit} />);
  await tap('Confirm SOAP');
  expect(screen.getByText('2. SOAP: Draft')).toBeTruthy();
  type('ICD-10 Code (optional)', 'B54');
  await tap('+ Schedule Follow-Up');
  await redraw(<VisitWrapUpSheet {...visit} visible={false} />);
  await redraw(<VisitWrapUpSheet {...visit} />);

  server.answer(COMPLETE, null);
  await tap(/Complete Visit/);
  expect(screen.getByText('• Encounter closed and clinical summary saved.')).toBeTruthy();
  expect(bodiesOf(server, COMPLETE)).toEqual([
    {
      diagnosis: 'Malaria (B54)',
      note: 'Fever for two days',
      handoff: { lab: { priority: 'routine' }, followUp: { timeframe: '1 week' } },
    },
  ]);
});
