package com.corvane.cloud.host

import android.os.SystemClock
import okhttp3.Interceptor
import okhttp3.RequestBody
import okhttp3.Response
import okio.BufferedSink

/**
 * When a connection ends before the reply, OkHttp sends the write again by itself. Of one that died in
 * silence it learns up to 40 s later, and by then the user has gone on.
 */
internal class NoLateWrites : Interceptor {
  override fun intercept(chain: Interceptor.Chain): Response {
    val request = chain.request()
    val body = request.body ?: return chain.proceed(request)
    return chain.proceed(request.newBuilder().method(request.method, SoonOrNever(body)).build())
  }
}

/**
 * For 10 s after it has gone out it may go again: the connection that was kept for it may have been closed
 * long before. An upload that breaks off half way may always, as when the phone leaves its Wi-Fi.
 */
private class SoonOrNever(private val body: RequestBody) : RequestBody() {
  private var sentAt = Long.MAX_VALUE

  override fun contentType() = body.contentType()
  override fun contentLength() = body.contentLength()

  override fun writeTo(sink: BufferedSink) {
    body.writeTo(sink)
    sentAt = SystemClock.elapsedRealtime()
  }

  override fun isOneShot() = body.isOneShot() || SystemClock.elapsedRealtime() - sentAt > 10_000
}
