// Expo calls the name under the icon `name`; in app.json that is `displayName`, and `name` is the
// key under which the root component is registered.
module.exports = ({ config: { displayName, ...config } }) => ({ ...config, name: displayName });
