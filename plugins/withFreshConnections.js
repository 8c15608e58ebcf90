const { withMainApplication } = require('expo/config-plugins');

const PROVIDER = 'com.facebook.react.modules.network.OkHttpClientProvider';

const setClient = `
    val connections = okhttp3.ConnectionPool()
    var lastRequestAt = 0L
    ${PROVIDER}.setOkHttpClientFactory {
      ${PROVIDER}.createClientBuilder()
        .connectionPool(connections)
        // The client tests a connection after its own timeout, but not when the app cancels a request, after 60 seconds.
        .readTimeout(55, java.util.concurrent.TimeUnit.SECONDS)
        .addInterceptor { chain ->
          // This clock goes on while the phone sleeps.
          val now = android.os.SystemClock.elapsedRealtime()
          if (now - lastRequestAt > 60_000) connections.evictAll()
          lastRequestAt = now
          chain.proceed(chain.request())
        }
        .build()
    }`;

/**
 * While a phone sleeps, the network may forget its connections without a word. Android's client would send every later request into
 * such a dead one, until the app is killed. Pings would find it too, but then the client sends unanswered POSTs again, such as a
 * restart. This client also keeps no responses on disk.
 */
module.exports = function withFreshConnections(config) {
  return withMainApplication(config, (mod) => {
    const { contents } = mod.modResults;
    if (!contents.includes(setClient))
      mod.modResults.contents = contents.replace('super.onCreate()', `$&${setClient}`);
    return mod;
  });
};
