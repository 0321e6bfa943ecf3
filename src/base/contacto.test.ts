/*
 * Checks how phones and emails are cleaned, validated, formatted and explained to the person
 * typing. Many cases are tables of input and expected result, and several depend on which check
 * runs first, so reordering the checks in the code can change the message expected here.
 */
import { describe, expect, it } from 'vitest';
import {
  correoValido,
  enlaceWhatsApp,
  formatearTelefono,
  normalizarCorreo,
  normalizarTelefono,
  pistaDeCorreo,
  problemaDeTelefono,
  textoRecordatorioDeuda,
  validarCorreo,
} from './contacto.ts';

describe('teléfonos', () => {
  it('el mismo número escrito de cualquier forma son los mismos diez dígitos', () => {
    // The prefixes go by length: 521 from thirteen digits, 52 from twelve, 1 from eleven. A number
    // is accepted as well as text.
    for (const escrito of ['+52 1 55 1234 5678', '525512345678', '15512345678', '55-1234-5678', 5512345678]) {
      expect(normalizarTelefono(escrito)).toBe('5512345678');
    }
    expect(formatearTelefono('+52 55 12345678')).toBe('55 1234 5678');
    // 442 isn't one of the two-digit area codes, so it splits 3-3-4, while 55 splits 2-4-4.
    expect(formatearTelefono('4421234567')).toBe('442 123 4567');
    // What can't be normalized comes back as written, only trimmed.
    expect(formatearTelefono(' 123 ')).toBe('123');
  });

  // The leading 0 has its ten digits, so the complaint is about the area code. The last case has
  // eleven but doesn't start with 1, so nothing is removed and it gets the general message.
  it.each([
    ['', null],
    ['5512345678', null],
    ['0512345678', 'Ese lada no existe en México: revisa los primeros dígitos.'],
    ['551234567', 'Falta 1 dígito.'],
    ['5512', 'Faltan 6 dígitos.'],
    ['25512345678', 'Son 10 dígitos, con lada y sin el +52.'],
  ])('de %j dice %j', (escrito, problema) => {
    expect(problemaDeTelefono(escrito)).toBe(problema);
  });

  it('el enlace lleva el mensaje codificado, o nada si está en blanco', () => {
    // A blank name falls back to the generic greeting.
    const recordatorio = textoRecordatorioDeuda({ nombre: ' ', deuda: 120.5 });
    expect(recordatorio).toBe(
      'Hola qué tal, le recordamos amablemente que tiene un saldo pendiente de $120.50',
    );
    expect(enlaceWhatsApp('55 1234 5678', 'Sí, señor')).toBe(
      'https://wa.me/525512345678?text=S%C3%AD%2C%20se%C3%B1or',
    );
    expect(enlaceWhatsApp('5512345678', '  ')).toBe('https://wa.me/525512345678');
    expect(enlaceWhatsApp('0512345678', 'hola')).toBeNull();
  });
});

describe('correos', () => {
  it.each([
    [' Ana.Lopez@Tienda.com.mx ', true],
    ['ana@tienda', false],
    ['ana@.com', false],
    ['ana@tienda..com', false],
    ['ana@tienda.com.', false],
    ['ana@otra@tienda.com', false],
    ['ana,luis@tienda.com', false],
    ['<ana@tienda.com>', false],
    [`${'a'.repeat(243)}@tienda.com`, true],
    [`${'a'.repeat(244)}@tienda.com`, false],
    [null, false],
  ])('%j: %s', (correo, sirve) => {
    expect(correoValido(correo)).toBe(sirve);
  });

  it('lo que se guarda va en minúsculas; lo que se envía conserva sus letras', () => {
    expect(normalizarCorreo(' Ana@Tienda.com ')).toBe('ana@tienda.com');
    expect(validarCorreo({ para: ' Ana@Tienda.com ', asunto: ' Corte ', cuerpo: 'Hola\n' })).toEqual({
      ok: true,
      correo: { para: 'Ana@Tienda.com', asunto: 'Corte', cuerpo: 'Hola' },
    });
  });

  // Only the first problem is reported, in the order recipient, subject, body: `ana` also lacks a
  // subject, but the address is what gets named. The line break in the subject survives trimming
  // because it is in the middle.
  it.each([
    [undefined, 'Falta el destinatario.'],
    [{ para: 'ana' }, 'El destinatario no es una dirección válida: ana'],
    [{ para: 'a@b.mx', asunto: 'x'.repeat(201) }, 'El asunto pasa de 200 caracteres.'],
    [{ para: 'a@b.mx', asunto: 'Corte\nBcc: otro' }, 'El asunto no puede llevar saltos de línea.'],
    [{ para: 'a@b.mx', asunto: 'Corte', cuerpo: '  ' }, 'Falta el cuerpo del mensaje.'],
    [{ para: 'a@b.mx', asunto: 'Corte', cuerpo: 'x'.repeat(5001) }, 'El cuerpo pasa de 5000 caracteres.'],
  ])('no envía %j', (peticion, motivo) => {
    expect(validarCorreo(peticion)).toEqual({ ok: false, motivo });
  });

  // The hints go from the structure to the details. The double dot passes the checks for at sign,
  // name, domain and spaces, so it ends in the general hint.
  it.each([
    ['', null],
    ['ANA@TIENDA.COM', null],
    ['ana', 'Le falta la arroba.'],
    ['a@b@c', 'Lleva más de una arroba.'],
    ['@tienda.com', 'Le falta el nombre antes de la arroba.'],
    ['ana@', 'Le falta el dominio después de la arroba.'],
    ['ana@tienda', 'Al dominio le falta el punto: gmail.com'],
    ['ana lopez@tienda.com', 'Un correo no lleva espacios.'],
    ['ana@tienda..com', 'Revisa ese correo: tiene un carácter que no puede ir.'],
  ])('la pista de %j es %j', (correo, pista) => {
    expect(pistaDeCorreo(correo)).toBe(pista);
  });
});
