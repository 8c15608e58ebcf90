import { useState } from 'react';
import { ActivityIndicator, Image, Pressable, StyleSheet, TextInput, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { t } from 'src/foundation/i18n';
import { Palette, styles } from 'src/foundation/theme';

const MAX_QUERY_LENGTH = 25;

interface Props {
  text: string;
  loading: boolean;
  updateQuery: (text: string) => void;
  submitSearch: () => void;
}

export function SearchBar({ text, loading, updateQuery, submitSearch }: Props) {
  const label = t('ResourcesList.searchResourceHeader');
  const [isFocused, setFocused] = useState(false);
  return (
    <View style={[styles.searchBar, isFocused && local.focused]}>
      <Image source={ImageCatalog.searchIcon} style={styles.searchIcon} />
      <TextInput
        role="searchbox"
        accessibilityLabel={label}
        placeholder={label}
        placeholderTextColor={Palette.secondaryText}
        autoCapitalize="none"
        autoCorrect={false}
        clearButtonMode="never"
        enterKeyHint="search"
        maxLength={MAX_QUERY_LENGTH}
        value={text}
        onChangeText={updateQuery}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        onSubmitEditing={submitSearch}
        style={[styles.inputSearch, local.input]}
      />
      {loading && <ActivityIndicator accessibilityLabel={t('AppContainer.loading')} color={Palette.text} />}
      {text !== '' && (
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('AccessibilityLabelsAndHints.clearSearchQuery')}
          onPress={() => updateQuery('')}
          style={styles.searchClear}
        >
          <Image source={ImageCatalog.clearButton} style={styles.clearIcon} />
        </Pressable>
      )}
    </View>
  );
}

const local = StyleSheet.create({
  // The focus ring goes around the whole bar, not around the text field inside it.
  focused: { outlineStyle: 'solid', outlineWidth: 2, outlineColor: Palette.text },
  input: { minWidth: 0, outlineStyle: 'solid', outlineWidth: 0 },
});
