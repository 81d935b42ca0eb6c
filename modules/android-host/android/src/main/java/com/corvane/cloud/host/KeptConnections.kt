package com.corvane.cloud.host

import android.os.SystemClock
import kotlin.concurrent.thread
import okhttp3.ConnectionPool

/**
 * OkHttp keeps connections for the next requests. While the app is away a mobile network may drop them in
 * silence, and whoever takes one of those waits for up to 40 s, or for ever where no pings are sent.
 */
internal object KeptConnections {
  /** For React Native's networking, which asks again for each request. */
  @Volatile
  var current = ConnectionPool()
    private set

  /** For clients that are built once, as for Expo's `fetch`. */
  val lasting = ConnectionPool()

  private var leftAt = Long.MAX_VALUE

  fun left() {
    leftAt = SystemClock.elapsedRealtime()
  }

  fun returned() {
    if (SystemClock.elapsedRealtime() - leftAt < 60_000) return
    // Emptying it would spare the connections on which a request still waits.
    current = ConnectionPool()
    // On its main thread Android lets nobody close one.
    thread { lasting.evictAll() }
  }
}
