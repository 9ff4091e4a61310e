import { readLine } from './prescription';

test('the pharmacist reads a form, and each day of a taper', () => {
  const days = 'Days 1-4: 30mg daily; Days 5-8: 20mg daily';
  expect(readLine({ name: 'Prednisolone', form: 'Tablet', notes: days }).remarks).toBe(`Tablet · ${days}`);
  expect(readLine({ name: 'Paracetamol', variableRegimen: { instructions: 'For fever' } }).remarks).toBe('For fever');
});
