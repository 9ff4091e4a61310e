import { screen } from '@testing-library/react-native';

import { showSheet } from '../../../../dev/test/sheet';
import { ClinicalCard } from './ClinicalCard';
import { extractBrief } from './intakeBrief';

test.each([
  ['patient', 'Vitals (patient entered)'],
  ['care_team', 'Vitals'],
])("vitals that the %s entered are headed '%s' beside the intake's", async (enteredBy, heading) => {
  const brief = extractBrief({ visitVitals: { temperature: 36.5, enteredBy }, brief: { vitals: { hr: 130 } } });
  await showSheet(<ClinicalCard brief={brief} />);
  screen.getByText(heading);
});
