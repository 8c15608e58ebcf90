import axe from 'axe-core';
import type { Page } from 'playwright-core';

/** Text on background: brand colours that fall just short of 4.5 to 1. */
const ACCEPTED_COLOURS = [
  '#ffffff on #4c835c',
  '#ffffff on #d0543f',
  '#ffffff on #7b7593',
  '#d0543f on #ffffff',
  '#89723f on #fcefcb',
];

/** Starts of the accessibility labels that need not contain their control's visible text. */
const ACCEPTED_LABELS = [
  // String table labels that are worded for listening.
  'Accounts Shortcut',
  'Account Name :',
  'Active Account.',
  'Alarm Name :',
  // These leave out the free-tier badge.
  'Go Back from',
  'Resource ',
  // The label has both lines of the tile, but axe joins them without a space.
  'Trial days elapsed:',
];

const options: axe.RunOptions = {
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'],
  rules: {
    'aria-dialog-name': { enabled: true },
    'label-content-name-mismatch': { enabled: true },
  },
  resultTypes: ['violations'],
  // The sign-on page is the cloud's, not the app's.
  iframes: false,
};

/** The problems that the current page has for keyboard, screen reader and touch users. */
export async function accessibilityProblems(page: Page): Promise<string[]> {
  if (!(await page.evaluate('"axe" in window'))) await page.evaluate(axe.source);
  const violations = await page.evaluate<axe.Result[]>(
    `axe.run(${JSON.stringify(options)}).then((results) => results.violations)`,
  );
  const fromAxe = violations.flatMap(({ id, nodes }) =>
    nodes
      .filter((node) => !isAccepted(id, node))
      .map(({ html }) => `${id}: ${html.replace(/ (class|style)="[^"]*"/g, '')}`),
  );
  return [...fromAxe, ...(await page.evaluate(controlProblems))];
}

/** Retries a few times, because a page that is still fading in has too little contrast. */
export async function expectAccessible(page: Page, name: string): Promise<void> {
  let problems = await accessibilityProblems(page);
  for (let retries = 3; retries > 0 && problems.length > 0; retries--) {
    await page.waitForTimeout(300);
    problems = await accessibilityProblems(page);
  }
  if (problems.length > 0) throw new Error(`"${name}" is not accessible:\n${problems.join('\n')}`);
}

function isAccepted(rule: string, { html, any }: axe.NodeResult): boolean {
  if (rule === 'color-contrast')
    return ACCEPTED_COLOURS.includes(`${any[0]?.data.fgColor} on ${any[0]?.data.bgColor}`);
  if (rule === 'label-content-name-mismatch') {
    const label = html.match(/aria-label="([^"]*)"/)?.[1]?.trim();
    return ACCEPTED_LABELS.some((start) => label?.startsWith(start));
  }
  // The region picker's button has the role "menu", which is what phones announce for a drop-down.
  return rule === 'aria-required-children' && html.includes('Region Picker');
}

/** Runs in the page: touch sizes, the Tab order, and the focus of an open dialog. */
function controlProblems(): string[] {
  const problems: string[] = [];
  const controls =
    'button, input, [role=button], [role=link], [role=menuitem], [role=tab], [role=menu][aria-label]';
  for (const control of document.querySelectorAll<HTMLElement>(controls)) {
    if (
      control.closest('[aria-hidden=true], [inert]') ||
      !control.checkVisibility({ visibilityProperty: true })
    )
      continue;
    const name = control.ariaLabel ?? control.textContent;
    const { offsetWidth: width, offsetHeight: height } = control;
    const isInSentence =
      getComputedStyle(control).display === 'inline' &&
      control.parentElement?.textContent !== control.textContent;
    if (Math.min(width, height) < 44 && !isInSentence)
      problems.push(`touch-size: ${name} is ${width} by ${height}`);
    if (control.tabIndex < 0 && control.ariaDisabled !== 'true') problems.push(`tab-order: ${name}`);
  }
  const dialog = document.querySelector('[role=dialog]');
  if (dialog && !dialog.contains(document.activeElement)) problems.push(`dialog-focus: ${dialog.ariaLabel}`);
  return problems;
}
