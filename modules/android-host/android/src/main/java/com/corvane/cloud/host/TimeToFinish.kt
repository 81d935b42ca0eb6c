package com.corvane.cloud.host

import android.app.Service
import android.content.Intent
import android.os.Handler
import android.os.IBinder
import android.os.Looper

/**
 * Android 15 and later cut off an app's network seconds after its user has left or locked the phone, unless
 * a service of the app runs. This one does nothing else, so that what was pressed last still arrives.
 */
internal class TimeToFinish : Service() {
  override fun onStartCommand(intent: Intent?, flags: Int, startId: Int): Int {
    // Has no effect once the user has come back, nor on the service of the next time they leave.
    Handler(Looper.getMainLooper()).postDelayed({ stopSelf(startId) }, 20_000)
    return START_NOT_STICKY
  }

  override fun onBind(intent: Intent?): IBinder? = null
}
