/*
 * Renders `InfoModal` as a user would meet it and records what its callbacks report. The tests
 * cover the bold name within a message, the single answer, the link, the text field and the
 * disabled first button, and finally how `textAround` splits a translation.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { InfoModal, textAround } from './InfoModal';

/**
 * Uses `queryAllByRole` because it returns an empty list once the dialog has closed, where
 * `getAllByRole` would throw.
 */
const buttons = () => screen.queryAllByRole('button').map((button) => button.props.accessibilityLabel);

test('inserts a name that also occurs in the message, and reports only the first answer', () => {
  const answers: boolean[] = [];
  render(
    <InfoModal
      headerText="Stop Instance"
      messageText={[
        'If you stop it, it stops. Do you want to stop the instance',
        '? You can start it again.',
      ]}
      boldText="stop"
      firstButtonText="Stop"
      secondButtonText="Cancel"
      viewModalAction={(answer) => answers.push(answer)}
    />,
  );
  // The text before the name has no trailing space, so the component must add one: "instance" and
  // "stop" become "instance stop".
  screen.getByText(
    'If you stop it, it stops. Do you want to stop the instance stop? You can start it again.',
  );

  // Look up both buttons before pressing: the first answer closes the dialog, and a later lookup
  // would throw. The kept elements then stand in for extra taps that arrive late.
  const [stop, cancel] = [screen.getByRole('button', { name: 'Stop' }), screen.getByText('Cancel')];
  fireEvent.press(stop);
  fireEvent.press(stop);
  fireEvent.press(cancel);
  expect(answers).toEqual([true]);
  expect(buttons()).toEqual([]);
});

test('opens its link, reports typed text, and disables the first button with verify', () => {
  const answers: boolean[] = [];
  const typed: string[] = [];
  const open = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  render(
    <InfoModal
      headerText="Delete"
      messageText="Sure?"
      url="https://docs.kyr.example/"
      urlText="Learn more"
      textBox="Enter bucket name to confirm the deletion."
      textBoxCallback={(text) => typed.push(text)}
      verify
      firstButtonText="Delete"
      secondButtonText="Cancel"
      viewModalAction={(answer) => answers.push(answer)}
    />,
  );
  fireEvent.press(screen.getByRole('link', { name: 'Learn more' }));
  expect(open).toHaveBeenCalledWith('https://docs.kyr.example/');
  fireEvent.changeText(screen.getByLabelText('Enter bucket name to confirm the deletion.'), 'logs');
  expect(typed).toEqual(['logs']);
  // This press must have no effect. If it got through, `answers` would hold true, and the Cancel
  // press after it would be ignored.
  fireEvent.press(screen.getByRole('button', { name: 'Delete', disabled: true }));
  fireEvent.press(screen.getByRole('button', { name: 'Cancel' }));
  expect(answers).toEqual([false]);
});

test('textAround splits a translated text at its placeholder', () => {
  // The placeholder itself is in neither part, and the space before it stays with the first.
  expect(textAround('AccountsPage.switchConfirmationText', 'accountName')).toEqual([
    'Are you sure you want to switch to the account ',
    '?',
  ]);
});
