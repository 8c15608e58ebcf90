import { t } from './i18n';

it('fills in every placeholder, as often as it occurs', () => {
  const question = t('ResourceActions.dialog.restartCompute', { resourceType: 'instance' });
  expect(question.match(/instance/g)).toHaveLength(6);
  expect(question).not.toContain('{{');
  expect(t('Billing.displayCreditValues', { unit: '$', usedValue: '1.00', totalValue: '300.00' })).toBe(
    '$1.00 of $300.00',
  );
  expect(t('ResourceActions.dialog.stopDatabase', { resourceType: 'database' })).not.toContain('undefined');
  expect(t('AccountsPage.domain', { domain: "$& 'x'" })).toBe("Domain: $& 'x'");
});

it('accepts only keys of strings, and requires a value for each placeholder', () => {
  // Checked by the compiler: each line below must not compile.
  const mistakes = () => {
    // @ts-expect-error a wrong key
    t('Auth.signOutYes');
    // @ts-expect-error a section
    t('Auth');
    // @ts-expect-error a placeholder without its value
    t('Billing.displayCharges', { unit: '$' });
    // @ts-expect-error no values at all
    t('Billing.displayCharges');
  };
  expect(mistakes).toBeDefined();
});
