import { useEffect, useRef, useState } from 'react';
import { type StyleProp, TextInput, View, type ViewStyle } from 'react-native';
import { type TextKey, t } from 'src/foundation/i18n';
import { Spacing, styles } from 'src/foundation/theme';
import { movesFocusInDialogs, takeFocus } from 'src/platform/keyboard';
import { Button } from './Button';
import { ConfirmButton } from './ConfirmButton';
import { DialogFrame } from './DialogFrame';
import { Link } from './Link';
import { Text } from './Text';

type Message =
  | { messageText: string; boldText?: undefined }
  /** The message is given as the texts before and after its bold name (see `textAround`). */
  | { messageText: readonly [before: string, after: string]; boldText: string };

type Props = Message & {
  headerText: string;
  /** An accessibility label for the content. */
  label?: string;
  /** A link under the message, labelled `urlText`. */
  url?: string;
  urlText?: string;
  /** The label of a text field under the message; every change is reported. */
  textBox?: string;
  textBoxCallback?: (text: string) => void;
  /** Despite its name, true means not verified yet: it disables the first button. */
  verify?: boolean;
  firstButtonText: string;
  firstButtonStyle?: StyleProp<ViewStyle>;
  secondButtonText?: string;
  secondButtonStyle?: StyleProp<ViewStyle>;
  /** The answer, given once: true from the first button, false from the second. */
  viewModalAction: (confirmed: boolean) => void;
};

/** The app's standard dialog. It opens when mounted and closes once answered; remount it to show it again. */
export function InfoModal(props: Props) {
  const [visible, setVisible] = useState(true);
  const answered = useRef(false);
  const { headerText, url, urlText, textBox, textBoxCallback, viewModalAction } = props;
  const FirstButton = props.secondButtonText === undefined ? Button : ConfirmButton;

  // In an effect, not in `onShow` itself: a menu that closes at the same moment would take the focus away again.
  const field = useRef<TextInput>(null);
  const declineButton = useRef<View>(null);
  const [timesShown, setTimesShown] = useState(0);
  useEffect(() => {
    if (!movesFocusInDialogs || timesShown === 0) return;
    if (field.current) field.current.focus();
    else if (declineButton.current) takeFocus(declineButton.current);
  }, [timesShown]);

  function answer(confirmed: boolean) {
    if (answered.current) return;
    answered.current = true;
    setVisible(false);
    viewModalAction(confirmed);
  }

  return (
    <DialogFrame
      visible={visible}
      title={headerText}
      label={props.label}
      onShow={() => setTimesShown((times) => times + 1)}
    >
      <Text accessibilityRole="header" style={styles.infoQuickTip}>
        {headerText}
      </Text>
      <Text style={[styles.eulaModalContentText, { marginTop: Spacing.s }]}>
        {props.boldText === undefined ? props.messageText : <MessageWithBoldText {...props} />}
      </Text>
      {url ? (
        <Link url={url} style={styles.externalLink}>
          {urlText}
        </Link>
      ) : null}
      {textBox !== undefined && (
        <>
          <Text style={styles.textBoxText}>{textBox}</Text>
          <TextInput
            ref={field}
            accessibilityLabel={textBox}
            allowFontScaling
            autoCapitalize="none"
            autoCorrect={false}
            onChangeText={textBoxCallback}
            style={styles.textBox}
          />
        </>
      )}
      <View style={[styles.eulaModalButtonView, { marginTop: Spacing.xl }]}>
        <FirstButton
          title={props.firstButtonText}
          testID={t('AccessibilityLabelsAndHints.firstButtonText')}
          disabled={props.verify}
          onPress={() => answer(true)}
          style={props.firstButtonStyle}
          inDialog
        />
        {props.secondButtonText !== undefined && (
          <Button
            ref={declineButton}
            title={props.secondButtonText}
            testID={t('AccessibilityLabelsAndHints.secondButtonText')}
            variant="plain"
            onPress={() => answer(false)}
            style={props.secondButtonStyle}
            inDialog
          />
        )}
      </View>
    </DialogFrame>
  );
}

function MessageWithBoldText({
  messageText: [before, after],
  boldText,
}: Extract<Message, { boldText: string }>) {
  return (
    <>
      {before}
      {boldText && !/\s$/.test(before) && ' '}
      <Text style={styles.boldText}>{boldText}</Text>
      {after}
    </>
  );
}

/**
 * Splits a translated text at one placeholder, for a dialog that shows that value in bold:
 * `textAround('AccountsPage.switchConfirmationText', 'accountName')`.
 */
export function textAround(
  key: TextKey,
  placeholder: string,
  values?: Record<string, string | number | undefined>,
): [before: string, after: string] {
  const separator = '\u0000';
  const [before = '', after = ''] = (t as (key: TextKey, values: object) => string)(key, {
    ...values,
    [placeholder]: separator,
  }).split(separator);
  return [before, after];
}
